namespace Pexil.Testing;

/// <summary>The shipped settings, with a storage on this computer.</summary>
public abstract class RemoteFilesTest : ConfigTest
{
    protected const string Container = LoopbackServer.Container;

    protected RemoteFilesTest() => CopySettings();

    protected LoopbackServer Server { get; } = new();

    /// <summary>A start of the game that ends when the remote values are there: JSON members, shipped or from the server.</summary>
    protected void StartWith(string values = "", bool fromServer = false)
    {
        Restart();
        var document = $$"""{ "zkv_ss_ovhUrl": "{{Server.Address}}v1/"{{(values == "" ? "" : ", " + values)}} }""";
        if (fromServer) Server.Files["/values"] = [new(200, document)];
        Asset("settings/RemoteDocument.json", fromServer
            ? $$"""{ "type": "RemoteDocumentSettings", "Address": "{{Server.Address}}values", "TimeLimit": 30 }"""
            : $$"""{ "type": "RemoteDocumentSettings", "Shipped": {{document}} }""");
        AppsIdentifiersContoller.AddToInitialization();
        CloudRemoteConfigBootstrap.Configure();
        RemoteConfigBootstrap.Configure();
        Start();
        WaitFor(() => RemoteConfig.IsInitialized);
        Frames(3);
    }

    /// <summary>What a call with a callback comes to.</summary>
    protected static T Answer<T>(Action<Action<T>> call) where T : class
    {
        T? answer = null;
        call(a => answer = a);
        Xunit.Assert.Null(answer);
        WaitFor(() => answer is not null);
        return answer!;
    }

    public override void Dispose()
    {
        Server.Dispose();
        base.Dispose();
        GC.SuppressFinalize(this);
    }
}
