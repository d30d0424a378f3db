using System.Globalization;

namespace Halvane;

/// <summary>Counts the versions of one text. The default value stands for no text yet.</summary>
public readonly record struct TextRevision
{
    public TextRevision(ulong value)
    {
        ArgumentOutOfRangeException.ThrowIfZero(value);
        Value = value;
    }

    public ulong Value { get; }

    public bool IsValid => Value != 0;

    public override string ToString() => Value.ToString(CultureInfo.InvariantCulture);
}
