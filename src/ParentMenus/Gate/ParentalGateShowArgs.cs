using System.Text;

namespace Pexil.ParentMenus;

/// <summary>The places that ask for a grown-up. Any other text names a place too.</summary>
public enum ParentalGateSource { Default = 0, Cross = 1, Purchase = 2, RateUs = 3, Site = 4, Support = 5, Confirm = 6, Ads = 7 }

/// <summary>What a grown-up has to do.</summary>
public enum ParentalGateLogic { None = 0, Sum = 1, Numbers = 2, Age = 3, Swipe = 4 }

public enum ParentalGateCloseAction
{
    None = 0,

    /// <summary>By itself, after the last wrong answer.</summary>
    Auto = 1,

    /// <summary>By cross, by a tap beside it, or by the Back key.</summary>
    Manual = 2,
    Success = 3,
}

/// <summary>Who asks for a grown-up, and what happens then.</summary>
public sealed class ParentalGateShowArgs(
    string source, EventHandler<ParentalGateEventArgs>? succeeded, EventHandler<ParentalGateEventArgs>? rejected,
    SceneObject? parentContainer, Camera? camera, string layer)
{
    public const string DefaultLayer = "ParentalGate";

    public ParentalGateShowArgs(
        ParentalGateSource source, EventHandler<ParentalGateEventArgs>? succeeded, EventHandler<ParentalGateEventArgs>? rejected,
        SceneObject? parentContainer, Camera? camera, string layer)
        : this(source.ToString(), succeeded, rejected, parentContainer, camera, layer) { }

    public string Source => source;
    public EventHandler<ParentalGateEventArgs>? Succeeded => succeeded;

    /// <summary>Called at every ending but success.</summary>
    public EventHandler<ParentalGateEventArgs>? Rejected => rejected;

    /// <summary>The main camera, if none is given.</summary>
    public Camera? Camera => camera;

    public SceneObject? ParentContainer => parentContainer;
    public string Layer => layer;
}

/// <summary>How a dialog ended.</summary>
public sealed class ParentalGateEventArgs : EventArgs
{
    public string Source = "";
    public ParentalGateLogic Logic;
    public string Design = "";
    public ParentalGateCloseAction CloseAction;
    public int NumberOfAttempts;

    /// <summary>The age, if that was asked.</summary>
    public object? Answer;

    public override string ToString() => new StringBuilder()
        .AddLineToString(nameof(Source), Source)
        .AddLineToString(nameof(Logic), Logic)
        .AddLineToString(nameof(Design), Design)
        .AddLineToString(nameof(CloseAction), CloseAction)
        .AddLineToString(nameof(NumberOfAttempts), NumberOfAttempts)
        .AddLineToString(nameof(Answer), Answer)
        .ToString();
}
