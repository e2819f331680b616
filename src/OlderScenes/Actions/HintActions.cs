namespace Pexil.OlderScenes;

/// <summary>Sends an event if the hand is showing just this object.</summary>
public sealed class SendEventToHandHint : GameAction
{
    public In<SceneObject> HandTemplate = new(), EventTarget = new();
    public string EventName = "";

    public override void OnEnter()
    {
        Finish();
        var own = Object?.Transform.Parent?.Owner.Name ?? "";
        var shown = HandTemplate.Value?.Transform.Children.FirstOrDefault()?.Name ?? "";
        if (own.ReplaceCloneInValue() == shown.ReplaceCloneInValue()) Machines.Send(EventTarget.IsSet ? EventTarget.Value : Owner, EventName);
    }
}

/// <summary>The innermost object of the silhouette that belongs to this one.</summary>
public sealed class GetNeededSceneObject : GameAction
{
    public Out<SceneObject> StoreNeededObj = new();

    public override void OnEnter()
    {
        Finish();
        var at = Search.Named((Object?.Transform.Parent?.Owner.Name ?? "") + "_Siluette");
        for (var i = 0; i < 3; i++) at = at?.Transform.Children.FirstOrDefault();
        if (at is not null) StoreNeededObj.Value = at;
    }
}
