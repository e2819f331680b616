namespace Pexil.Foundation;

/// <summary>Classes of screens by their shape. Those from 0 to 3 serve as indexes.</summary>
public enum OrunAppAspectRatio
{
    AspectOthers = -2, Aspect5by4 = -1,
    Aspect4by3 = 0, Aspect3by2 = 1, Aspect16by10 = 2, Aspect16by9 = 3,
    Aspect195by90 = 4,
}
