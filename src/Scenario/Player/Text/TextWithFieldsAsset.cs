namespace Pexil.Scenarios;

/// <summary>A script: its lines, and what the marks in them refer to.</summary>
public sealed class TextWithFieldsAsset : DataAsset
{
    public float DisplayedLinesCount = 30;
    public string?[] Lines = [null];
    public int CaretL, CaretE;
    public SerializableObjectArray Objects = new();
    public TextWithFields.CurveContainer[] Curves = [];
    public Color[] Colors = [];
    public bool[] Toggles = [];
    public float[] Percentages = [];
}

/// <summary>The earlier form of a script, kept for what was stored in it.</summary>
public sealed class TextWithFieldsOld
{
    public string?[] Lines = [];
    public EngineObject?[] Objects = [];
    public CurveContainer[] Curves = [];
    public Color[] Colors = [];
    public bool[] Toggles = [];
    public float[] Percentages = [];

    public sealed class CurveContainer(Curve? curve = null)
    {
        public Curve curve = curve ?? new([]);
    }
}
