namespace Pexil.CrossPromo;

/// <summary>
/// The hidden original of what an app shows here. It stands on a holder above what the app's pack brought, makes that ready once,
/// and from then on hands out copies.
/// </summary>
public abstract class PromoTemplateOriginal : Component
{
    private static readonly ILog Log = LogFactory.CreateFor<PromoTemplateOriginal>();

    private readonly List<SceneObject> copies = [];
    private PromoAnimationBehaviour? animationController;

    /// <summary>The copies have their size, their animation and their button.</summary>
    public bool IsReady { get; set; }

    /// <summary>Some copy is in use.</summary>
    public bool IsActive => copies.Exists(static c => c.IsLive());

    /// <summary>What is copied.</summary>
    public SceneObject TemplateRealRoot => templateRealRoot ??= FindTemplate();

    private protected SceneObject? templateRealRoot { get; set; }

    protected abstract bool IsIcon { get; }
    protected abstract int BundleRevision { get; }
    protected abstract PromoAnimationSettings AnimationSettings { get; }
    protected abstract bool EnableMultipleCopies { get; }

    protected virtual void ChangeHierarchy() { }

    /// <summary>Called while everything stands as after the intro.</summary>
    protected virtual void ScaleTemplateAtStart() { }

    protected virtual void AddTouchComponents() { }

    public void DestroyCopy(SceneObject? copy)
    {
        if (copy is null) return;
        copies.Remove(copy);
        copy.Destroy();
    }

    public void DestroyAllCopies()
    {
        foreach (var copy in copies) copy.Destroy();
        copies.Clear();
    }

    /// <summary>Forgets the copies, which live on by themselves.</summary>
    public void ReleaseCopies() => copies.Clear();

    /// <summary>The one that there is, or a new one. It is as hidden as the original, and stands where that stands.</summary>
    public SceneObject RequestTemplateCopy()
    {
        copies.RemoveAll(static c => !c.IsLive());
        if (!EnableMultipleCopies && copies.Count > 0) return copies[0];
        var copy = TemplateRealRoot.Copy();
        copy.Transform.ResetToParent(null, TemplateRealRoot.Transform.Position);
        copies.Add(copy);
        return copy;
    }

    // However large it is, nothing of it is seen or touched while it is made ready.
    protected override void Wake() => Owner.Add<Crop>();

    protected override void FirstFrame()
    {
        IsReady = false;
        ChangeHierarchy();
        animationController = CrossUtils.SafeAddComponent<PromoAnimationBehaviour>(TemplateRealRoot);
        if (animationController is null)
        {
            Log.Error("{0} cannot be animated and will never be ready. At {1}", Name, (float)Clock.RealTime);
            return;
        }

        animationController.Init(BundleRevision, IsIcon, AnimationSettings);
        animationController.ResetToIdleAsync(() =>
        {
            ScaleTemplateAtStart();
            animationController.ResetToFirstFrameAsync(Finish);
        });
    }

    private void Finish()
    {
        TemplateRealRoot.IsOn = false;
        Owner.Need<Crop>().Destroy();
        AddTouchComponents();
        IsReady = true;
    }

    private SceneObject FindTemplate()
    {
        if (Transform.Children.FirstOrDefault(c => c.IsLive()) is { } template) return template;
        Log.Error("{0} should have a template below it, and is taken for it. At {1}", Name, (float)Clock.RealTime);
        return Owner;
    }
}
