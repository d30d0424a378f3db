namespace Halvane;

/// <summary>Which characters can start markup.</summary>
public sealed class ScanProfile
{
    readonly TextBlockFlags[] asciiFlags = new TextBlockFlags[128];

    /// <summary>Every character outside ASCII counts as one that can.</summary>
    bool nonAsciiTriggers;

    internal ReadOnlySpan<TextBlockFlags> AsciiFlags => asciiFlags;

    /// <summary>Null makes every character one that can start markup.</summary>
    public void SetTriggers(string? triggers)
    {
        Array.Fill(asciiFlags, triggers is null ? TextBlockFlags.ParseTriggers : TextBlockFlags.None);
        nonAsciiTriggers = triggers is null;
        foreach (var unit in triggers ?? "")
            if (unit < asciiFlags.Length) asciiFlags[unit] = TextBlockFlags.ParseTriggers;
            else nonAsciiTriggers = true;
    }

    public bool SameClasses(ScanProfile? other) =>
        other is not null && other.nonAsciiTriggers == nonAsciiTriggers && other.AsciiFlags.SequenceEqual(asciiFlags);

    public TextBlockFlags EffectiveFlags(TextBlockFlags scanned) =>
        nonAsciiTriggers && scanned.HasFlag(TextBlockFlags.NonAscii) ? scanned | TextBlockFlags.ParseTriggers : scanned;
}
