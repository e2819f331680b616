using System.Globalization;

namespace Pexil.Foundation;

/// <summary>A date and time kept as text, such as "03/15/2024 14:05:09".</summary>
public struct SerializableDateTime(string value)
{
    /// <summary>A field: records keep nothing else.</summary>
    public string Value = value;

    public override readonly string ToString() => Value;

    public static implicit operator SerializableDateTime(DateTime time) => new(time.ToString("G", CultureInfo.InvariantCulture));

    /// <summary>The first of all times, if the text is none. What a person wrote may follow the device's own rules.</summary>
    public static implicit operator DateTime(SerializableDateTime text) =>
        DateTime.TryParse(text.Value, CultureInfo.InvariantCulture, out var time) || DateTime.TryParse(text.Value, Device.Culture, out time)
            ? time : DateTime.MinValue;
}
