namespace Pexil.Core;

/// <summary>Makes hands from a template, which the constructor begins to load.</summary>
public sealed class HelpHandFactory
{
    private const string HelpHandAssetName = "HelpHand";

    public HelpHandFactory(IAssetProvider assetProvider) => Load(assetProvider).Forget();

    public SceneObject? HelpHandAsset { get; private set; }

    public HelpHand Instantiate(Transform? parent) =>
        (HelpHandAsset ?? throw new InvalidOperationException("The help hand has not been loaded yet")).Copy(parent).Need<HelpHand>();

    private async Task Load(IAssetProvider assetProvider) => HelpHandAsset = await assetProvider.Load<SceneObject>(HelpHandAssetName);
}

/// <summary>Shows hints: a hand for each run of commands, which goes when they end or when it is stopped.</summary>
public sealed class HelpHandService(HelpHandFactory factory)
{
    private HelpHand? currentHand;

    public async Task ExecuteCommands(Transform? parent, params IHelpHandCommand[] commands)
    {
        var hand = currentHand = factory.Instantiate(parent);
        try
        {
            foreach (var command in commands)
            {
                if (!hand.IsLive()) break;
                hand.CleanUp();
                await command.Execute(hand);
            }
        }
        finally
        {
            // Its own hand only: a newer run may have begun.
            if (hand.IsLive()) hand.Owner.Destroy();
        }
    }

    public void Stop()
    {
        if (currentHand.IsLive()) currentHand.Owner.Destroy();
    }
}
