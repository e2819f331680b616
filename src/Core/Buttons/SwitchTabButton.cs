namespace Pexil.Core;

public sealed class TransformationData
{
    public Transform Transform = null!;
    public Vector3 TargetScale = Vector3.One, TargetPosition;
}

/// <summary>Brings a tab to the front.</summary>
public sealed class SwitchTabButton : UIButton
{
    public List<TransformationData> TransformationDatas = [];
    public List<SceneObject> ObjectsToActivate = [], ObjectsToDeactivate = [];

    /// <summary>Wired in the scene; code listens to the button's own event.</summary>
    [Stored] private List<WiredCall> onClicked = [];

    public void ActivateTab()
    {
        foreach (var data in TransformationDatas) (data.Transform.LocalScale, data.Transform.LocalPosition) = (data.TargetScale, data.TargetPosition);
        foreach (var o in ObjectsToActivate) o.IsOn = true;
        foreach (var o in ObjectsToDeactivate) o.IsOn = false;
        foreach (var call in onClicked) call.Run();
    }

    protected override Task OnClick()
    {
        ActivateTab();
        return Task.CompletedTask;
    }
}
