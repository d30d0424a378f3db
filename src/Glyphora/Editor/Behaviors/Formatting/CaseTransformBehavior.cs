namespace Halvane;

public enum LetterCase
{
    Upper,
    Lower,

    /// <summary>The first letter of a word is raised; the others stay as they are typed.</summary>
    Title,
}

/// <summary>Changes what is inserted, letter for letter; never what is there already.</summary>
[TypeGroup("Formatting", 1), TypeDescription("Force input to upper / lower / title case as you type")]
public sealed partial class CaseTransformBehavior : EditBehavior
{
    const int StackCharLimit = 256;

    [StateProperty(nameof(NotifyChanged))] LetterCase @case;

    public static bool IsWordBoundary(int codepoint) => !AlphanumericFilter.IsAlphanumeric(codepoint);

    /// <summary>The very same string when nothing changes.</summary>
    /// <param name="text">The text.</param>
    /// <param name="letterCase">The case.</param>
    /// <param name="boundary">The text begins a word.</param>
    public static string Map(string text, LetterCase letterCase, bool boundary)
    {
        using var units = new TextMeasure.Scratch<char>(stackalloc char[StackCharLimit], text.Length * 2);
        var (length, isChanged) = (0, false);
        foreach (var rune in text.EnumerateRunes())
        {
            var mapped = letterCase switch
            {
                LetterCase.Upper => UnicodeData.GetSimpleUppercase(rune.Value),
                LetterCase.Lower => UnicodeData.GetSimpleLowercase(rune.Value),
                LetterCase.Title when boundary => UnicodeData.GetSimpleTitlecase(rune.Value),
                _ => rune.Value,
            };
            isChanged |= mapped != rune.Value;
            length += UnicodeData.EncodeUtf16(mapped, units.Span, length);
            boundary = IsWordBoundary(rune.Value);
        }
        return isChanged ? new(units.Span[..length]) : text;
    }

    protected override void Filter(ref InputEdit edit)
    {
        if (edit.text is not null) edit.text = Map(edit.text, Case, IsWordBoundary(edit.document.GetCodepointAt(edit.insertCodepointIndex - 1)));
    }
}
