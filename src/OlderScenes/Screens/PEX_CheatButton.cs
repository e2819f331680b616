using System.Collections;

namespace Pexil.OlderScenes;

/// <summary>For those who make the game: the first touch fills all boxes, the second puts the picture together.</summary>
public sealed class PEX_CheatButton : ButtonWidget
{
    /// <summary>What lies about: letters for the first touch, parts of the picture for the second.</summary>
    public SceneObject[] nums = [];
    public SceneObject? detaliPar;

    /// <summary>Holds the boxes.</summary>
    public SceneObject? pexilPar;

    public SceneObject? pers;
    public bool first = true;

    protected override void DoTouch()
    {
        if (first)
        {
            first = false;
            foreach (var group in nums) Empty(group);
            StartRoutine(FillBoxes());
            return;
        }

        Empty(detaliPar);
        pers = Globals.Get<SceneObject>("PEX_Pers");
        foreach (var renderer in pers?.GetAllBelow<Renderer>() ?? [])
        {
            renderer.Material.Shader = ShadersKeeper.AlphaShader!;
            renderer.Material.Color = Color.White;
        }

        Destroy();
    }

    /// <summary>One letter more than a box has: one too many does no harm.</summary>
    private IEnumerator FillBoxes()
    {
        foreach (var box in pexilPar?.Transform.Children.ToArray() ?? [])
        {
            var count = 1;
            while (box.FindChild(RoundNames.Slot + count) is not null) count++;
            for (; count > 0; count--)
            {
                Machines.Send(box, "Kaboom");
                yield return Wait.EndOfFrame();
            }
        }
    }

    private static void Empty(SceneObject? parent)
    {
        foreach (var child in parent?.Transform.Children.ToArray() ?? []) child.Destroy();
    }
}
