namespace Pexil.Game;

public enum FSMGlobalVariable { CharacterNumber = 0, CurrentLetterNumber = 1 }

/// <summary>The variables that the game shares with its graphs.</summary>
public static class FSMGlobalVariablesService
{
    private static readonly Dictionary<FSMGlobalVariable, string> VariableRealNames = new()
    {
        [FSMGlobalVariable.CharacterNumber] = "Pers_Num",
        [FSMGlobalVariable.CurrentLetterNumber] = "NumPlayed",
    };

    public static void SetIntVariable(FSMGlobalVariable variable, int value) => Globals.Set(VariableRealNames[variable], value);
    public static int GetIntValue(FSMGlobalVariable variable) => Globals.Get<int>(VariableRealNames[variable]);
    public static void SetStringVariable(FSMGlobalVariable variable, string value) => Globals.Set(VariableRealNames[variable], value);
}
