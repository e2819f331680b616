namespace Pexil.Game;

/// <summary>Where the child is in the game.</summary>
public enum AppState { Undefine = 0, Logo = 1, Lobby = 2, MiniGame = 3, MetaMiniGame = 4, MetaLobby = 5, MetaStory = 6, Meeting = 7, MetaIntro = 8 }

public sealed class AppStateArgs(AppState currentState, AppState previousState, float secondsInState) : EventArgs
{
    /// <summary>The state entered.</summary>
    public AppState CurrentState => currentState;

    public AppState PreviousState => previousState;

    /// <summary>Frame time spent in the state that is left.</summary>
    public float SecondsInState => secondsInState;
}

public static class AppStateExtensions
{
    /// <summary>The first key under which this very object stands.</summary>
    public static TKey? ToState<TKey>(this AppStateObject state, IReadOnlyDictionary<TKey, AppStateObject> map)
    {
        foreach (var (key, value) in map)
            if (ReferenceEquals(value, state)) return key;
        return default;
    }
}
