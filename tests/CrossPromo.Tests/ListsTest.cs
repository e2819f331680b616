namespace Pexil.CrossPromo.Tests;

/// <summary>Starts of the game with remote values, documents and a storage of the test's own.</summary>
public abstract class ListsTest : RemoteFilesTest
{
    protected override void Install(Bindings bind)
    {
        TypeTable.Register(typeof(CrossManager).Assembly);
        bind.BindCrossPromotion();
    }
}
