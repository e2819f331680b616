namespace Pexil.ParentMenus;

/// <summary>The places in which typed digits appear.</summary>
public sealed class ParentalGateTextSequence
{
    private int lastPlaceIndex = -1;

    public ParentalGateTextWithPlaceholder[] TextPlaces = [];

    public int NumberOfPlaces { get; private set; }

    public void Initialize() => NumberOfPlaces = TextPlaces.Length;

    public void Add(string text)
    {
        if (lastPlaceIndex + 1 < NumberOfPlaces) TextPlaces[++lastPlaceIndex].Activate(text);
    }

    public void RemoveLastAdded()
    {
        if (lastPlaceIndex >= 0) TextPlaces[lastPlaceIndex--].Deactivate();
    }

    public void Clear()
    {
        foreach (var place in TextPlaces) place.Deactivate();
        lastPlaceIndex = -1;
    }
}

/// <summary>One digit, or what stands there while there is none.</summary>
public sealed class ParentalGateTextWithPlaceholder
{
    public TextRenderer text = null!;
    public SceneObject? placeholderObject;

    public void Activate(string value) => Show(value, true);

    public void Deactivate() => Show("", false);

    private void Show(string value, bool isFilled)
    {
        text.Text = value;
        text.Owner.IsOn = isFilled;
        if (placeholderObject.IsLive()) placeholderObject.IsOn = !isFilled;
    }
}
