namespace Pexil.Game;

public static class AnimatorExtensions
{
    /// <summary>Whether the state that a layer is in carries a tag.</summary>
    public static bool IsTag(this Animator animator, string tag, int layerIndex) => animator.Current(layerIndex).Tag == tag;

    public static bool IsName(this Animator animator, string name, int layerIndex) => animator.Current(layerIndex).Name == name;
}
