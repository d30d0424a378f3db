using System.Text;

namespace Zarnock.Engine.Input;

/// <summary>Which characters of the keyboard count as text.</summary>
static class TextRules
{
    /// <summary>Ctrl or Cmd is a command, but Ctrl with Alt is how many layouts type a third character.</summary>
    public static bool IsShortcut(KeyModifiers modifiers) =>
        (modifiers & (KeyModifiers.Ctrl | KeyModifiers.Cmd)) != 0 && !modifiers.HasFlag(KeyModifiers.Alt);

    public static string Clean(string text, KeyModifiers modifiers)
    {
        if (text == "" || IsShortcut(modifiers)) return "";
        if (!text.AsSpan().ContainsAnyInRange('\0', '\u001F') && !text.Contains('\u007F')) return text;
        var clean = new StringBuilder(text.Length);
        foreach (var c in text)
            if (c is >= ' ' and not '\u007F') clean.Append(c);
        return clean.ToString();
    }
}
