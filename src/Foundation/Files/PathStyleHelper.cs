namespace Pexil.Foundation;

public static class PathStyleHelper
{
    public static string ToForwardSlashPath(string path) => path.ForwardSlashPath();
}
