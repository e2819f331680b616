namespace Pexil.OlderScenes;

/// <summary>Sends an event if the hand is showing just this object.</summary>
public sealed class SendEventToHandHint : GameAction
{
    public In<SceneObject> HandTemplate = new(), EventTarget = new();
    public string EventName = "";

    public override void OnEnter()
    {
        Finish();
        var ownName = Object?.Transform.Parent?.Owner.Name ?? "";
        var templateName = HandTemplate.Value?.Transform.Children.FirstOrDefault()?.Name ?? "";
        if (ownName.ReplaceCloneInValue() == templateName.ReplaceCloneInValue()) Machines.Send(EventTarget.IsSet ? EventTarget.Value : Owner, EventName);
    }
}

/// <summary>The innermost object of the silhouette that belongs to this one.</summary>
public sealed class GetNeededSceneObject : GameAction
{
    public Out<SceneObject> StoreNeededObj = new();

    public override void OnEnter()
    {
        Finish();
        var current = Search.Named((Object?.Transform.Parent?.Owner.Name ?? "") + "_Siluette");
        for (var i = 0; i < 3; i++) current = current?.Transform.Children.FirstOrDefault();
        if (current is not null) StoreNeededObj.Value = current;
    }
}
