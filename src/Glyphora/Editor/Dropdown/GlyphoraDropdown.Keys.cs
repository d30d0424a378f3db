using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;

namespace Halvane;

// What keys do in the open list, beside the arrows.
partial class GlyphoraDropdown
{
    /// <summary>Seconds without a letter after which the next one begins another word.</summary>
    const double TypingPause = 1;

    /// <summary>How an option begins that somebody is typing.</summary>
    string typed = "";
    double lastTyped;

    /// <summary>Somebody has gone to an option by the keys, be it the one that the list begins with. Who has only looked at the list has not.</summary>
    bool hasSought;

    /// <summary>Home, End and the page keys lead through the list, letters to the option that begins with them, and Tab takes the option and leaves.</summary>
    /// <param name="row">Where the keys are.</param>
    /// <returns>Whether one was for the list.</returns>
    internal bool FollowKeys(int row)
    {
        var chosenRow = -1;
        foreach (var input in InputState.Current.Events)
        {
            if (!IsKey(input)) continue;
            var from = chosenRow < 0 ? row : chosenRow;
            if (input.Key is Key.Tab)
            {
                if (hasSought) SelectItem(from);
                Hide();
                return false;
            }
            var next = input.Key switch
            {
                Key.Home => 0,
                Key.End => items.Count - 1,
                Key.PageUp => Math.Max(from - RowsOfPage, 0),
                Key.PageDown => Math.Min(from + RowsOfPage, items.Count - 1),
                _ => FindTyped(CharactersOf(input), from),
            };
            if (next >= 0) chosenRow = next;
            hasSought |= next >= 0 || input.Key is Key.UpArrow or Key.DownArrow;
        }
        if (chosenRow < 0) return false;
        items[chosenRow].Toggle.Select();
        return true;
    }

    static bool HasTyped => InputState.Current.Events.Any(static input => IsKey(input) && CharactersOf(input) is not ("" or " "));
    static bool HasKeys => InputState.Current.Events.Any(static input => IsKey(input));

    static bool IsKey(in InputEvent input) =>
        input.Kind is InputEventKind.KeyDown or InputEventKind.Text && (input.Modifiers & (KeyModifiers.Ctrl | KeyModifiers.Cmd | KeyModifiers.Alt)) == 0;

    /// <summary>One row of the last page stays in view.</summary>
    int RowsOfPage => Math.Max((int)(dropdown!.Rect.Height / items[0].Node.Rect!.Height) - 1, 1);

    /// <summary>Outside of a text, keys tell what is written on them.</summary>
    static string CharactersOf(in InputEvent input) => input switch
    {
        { Text: not "" } => input.Text,
        { Key: >= Key.Digit0 and <= Key.Digit9 } => $"{input.Key - Key.Digit0}",
        { Key: Key.Space } => " ",
        _ => input.Label,
    };

    /// <summary>The same letter again and again leads through all that begin with it.</summary>
    int FindTyped(string letter, int from)
    {
        var now = GameHost.Current.Time.UnscaledNow;
        var isNew = typed == "" || now - lastTyped > TypingPause;
        // A space chooses, unless it stands between two words.
        if (letter == "" || isNew && letter == " ") return -1;
        (typed, lastTyped) = (isNew ? letter : typed + letter, now);
        var found = FindOption(typed, isNew ? from + 1 : from);
        return found < 0 && typed.Replace(letter, "") == "" ? FindOption(letter, from + 1) : found;
    }

    int FindOption(string beginning, int from)
    {
        for (var i = 0; i < items.Count; i++)
            if (items[(from + i) % items.Count].Label.StartsWith(beginning, StringComparison.OrdinalIgnoreCase)) return (from + i) % items.Count;
        return -1;
    }
}
