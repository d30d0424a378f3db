using System.Text;
using System.Text.RegularExpressions;

namespace Halvane;

/// <summary>
/// Keeps the text in the shape of a pattern. The user edits only the characters in its slots, the raw text; after each edit that is laid out
/// along the pattern anew, so that the characters between the slots come and go by themselves. So every slot has to be filled: "1/2/2025", typed in
/// "##/##/##", becomes "12/20/25". Where people leave out zeros, as in dates and times, take the text as it is written, and check it when they leave the field.
/// Of a pasted text with punctuation or words in it, only what has the pattern's form is taken: of "+1 555 010 2233", the number without the 1.
/// </summary>
[TypeGroup("Formatting", 1), TypeDescription("Format input against a pattern (phone, card, date)")]
public sealed partial class InputMaskBehavior : EditBehavior
{
    /// <summary>'#' is a slot for a digit, 'A' for a letter, '*' for either. Without a pattern there is no mask.</summary>
    [StateProperty(nameof(NotifyChanged))] string? pattern = "(###) ###-####";

    /// <summary>What the slots hold: of a phone number, its digits.</summary>
    public string RawText => Owner is { IsDestroyed: false } editor ? ReadRaw(editor.Read(0, editor.CodepointCount), editor.CharCount) : "";

    protected override void Filter(ref InputEdit edit)
    {
        if (string.IsNullOrEmpty(pattern)) return;
        var (document, inserted) = (edit.document, edit.text ?? "");
        var start = Math.Clamp(edit.insertCodepointIndex, 0, document.CodepointCount);
        var end = Math.Clamp(start + edit.replacedCodepoints, start, document.CodepointCount);
        var present = document.Read(0, document.CodepointCount);
        var raw = ReadRaw(present, present.Length);
        var (rawStart, rawEnd) = (ReadRaw(present, document.Read(0, start).Length).Length, ReadRaw(present, document.Read(0, end).Length).Length);

        // Who deletes only what the pattern wrote means the character beyond it.
        if (start < end && inserted.Length == 0 && rawStart == rawEnd && raw.Length > 0)
        {
            if (edit.Reason is EditReasons.DeleteBackward && rawStart > 0) rawStart--;
            else if (edit.Reason is EditReasons.DeleteForward && rawEnd < raw.Length) rawEnd++;
            else
            {
                edit.Rejected = true;
                return;
            }
        }
        var (text, caret) = LayOut();
        if (text != present && !inserted.All(char.IsLetterOrDigit))
        {
            // Run together, what stands apart might become another number or date.
            if (FindForm(pattern, rawStart, inserted) is not { } found)
            {
                edit.Rejected = true;
                return;
            }
            inserted = found;
            (text, caret) = LayOut();
        }
        caret = Utf16.CountCodepoints(text.AsSpan(0, caret));
        if (text == present)
        {
            // What the pattern has no room for only moves the caret: it is no change, and no step to undo.
            edit.Rejected = true;
            Editable.MoveCaretTo(caret);
        }
        else (edit.text, edit.insertCodepointIndex, edit.replacedCodepoints, edit.caret) = (text, 0, document.CodepointCount, caret);

        (string Text, int Caret) LayOut() =>
            Format(pattern, raw[..rawStart] + inserted + raw[rawEnd..], new(rawStart, inserted.Length), rawStart + inserted.Length);
    }

    static bool IsSlot(char c) => c is '#' or 'A' or '*';

    static bool Matches(char c, char slot) => slot is '#' or '*' && char.IsDigit(c) || slot is 'A' or '*' && char.IsLetter(c);

    /// <summary>
    /// What a text has for the slots from one on, in groups as long as the pattern's, whatever stands between and around those. If it has too little for all
    /// slots, it has to begin like that. Null if that isn't so, or if it has several such places.
    /// </summary>
    static string? FindForm(string pattern, int firstSlot, string text)
    {
        var slots = pattern.Index().Where(place => IsSlot(place.Item)).ToArray();
        if (firstSlot >= slots.Length) return null;
        var taken = KindsOf(slots.Select(slot => slot.Item));
        var other = $"(?>[^{taken}]*)";
        var parts = pattern[(firstSlot == 0 ? 0 : slots[firstSlot].Index)..]
            .Select(c => IsSlot(c) ? $"(?<slot>[{KindsOf([c])}])" : char.IsLetterOrDigit(c) ? $"{c}?" : other).ToList();
        // Looked for from each place on, also within another.
        var whole = Regex.Matches(text, $"(?<![{taken}])(?=[{taken}])(?={string.Concat(parts)}(?![{taken}]))").Select(ReadSlots).Distinct().Take(2).ToArray();
        if (whole is not []) return whole is [var only] ? only : null;
        var beginning = parts.AsEnumerable().Reverse().Aggregate("", static (rest, part) => $"(?:{part}{rest})?");
        if (Regex.Match(text, $"^{other}{beginning}{other}$") is { Success: true } match) return ReadSlots(match);
        // Long numbers are written in groups of their own. Only in a pattern like a date's, what stands apart is several numbers.
        if (pattern.AsSpan(slots[firstSlot].Index..slots[^1].Index).IndexOfAnyExcept("#A* ()") >= 0) return null;
        var joined = Regex.Replace(text, $@"(?<=[{taken}])[\s()-]+(?=[{taken}])", "");
        return joined == text ? null : FindForm(pattern, firstSlot, joined);

        static string ReadSlots(Match match) => string.Concat(match.Groups["slot"].Captures.Select(slot => slot.Value));
        static string KindsOf(IEnumerable<char> slots) =>
            string.Concat(slots.Distinct().Select(slot => slot switch { '#' => @"\p{Nd}", 'A' => @"\p{L}", _ => @"\p{L}\p{Nd}" }));
    }

    /// <summary>What the slots hold of the start of a text. One that a program has put in without the pattern's own characters is laid out first.</summary>
    string ReadRaw(string text, int length)
    {
        if (!TryExtractRaw(text, out _)) (text, length) = Format(pattern ?? "", text, new(0, text.Length), length);
        TryExtractRaw(text[..length], out var raw);
        return raw;
    }

    /// <summary>Reads as far as the text follows the pattern; false when it doesn't to its end.</summary>
    bool TryExtractRaw(string text, out string raw)
    {
        var (read, slots) = (0, new StringBuilder());
        foreach (var (c, wanted) in text.Zip(pattern ?? ""))
        {
            if (Matches(c, wanted)) slots.Append(c);
            else if (IsSlot(wanted) || c != wanted) break;
            read++;
        }
        raw = slots.ToString();
        return read == text.Length;
    }

    /// <summary>What fits no slot is dropped. The caret stands before the slot that follows what was typed.</summary>
    /// <param name="pattern">The pattern.</param>
    /// <param name="input">The raw text with what is new.</param>
    /// <param name="added">What is new: it may have the pattern's own characters in it.</param>
    /// <param name="inputCaret">The caret in the input.</param>
    static (string Text, int Caret) Format(string pattern, string input, TextRange added, int inputCaret)
    {
        var output = new StringBuilder();
        var (read, caret, hasFilledSlot) = (0, 0, false);
        // Bare letters and digits belong into slots if there are enough, even where the pattern has the same ones.
        var isFormatted = added.length > pattern.Count(IsSlot) || !input[added.start..added.End].All(char.IsLetterOrDigit);
        foreach (var wanted in pattern)
        {
            if (!IsSlot(wanted))
            {
                // A text that is pasted with its punctuation has it in the same places.
                if (isFormatted && read >= added.start && read < added.End && input[read] == wanted) read++;
                output.Append(wanted);
                continue;
            }
            while (read < input.Length && !Matches(input[read], wanted)) read++;
            if (read == input.Length) break;
            output.Append(input[read++]);
            hasFilledSlot = true;
            if (read <= inputCaret) caret = output.Length;
        }
        while (caret < output.Length && !IsSlot(pattern[caret])) caret++;
        return hasFilledSlot ? (output.ToString(), caret) : ("", 0);
    }
}
