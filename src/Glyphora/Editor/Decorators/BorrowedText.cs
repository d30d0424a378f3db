using Zarnock.Engine;

namespace Halvane;

/// <summary>A text that a decorator writes to, and the colour that it had.</summary>
readonly struct BorrowedText(GlyphoraBase? text)
{
    readonly Color restingColor = text?.Color ?? default;

    /// <param name="value">Null leaves the text as it is.</param>
    /// <param name="color">Null for its own.</param>
    public void Show(string? value, Color? color = null)
    {
        if (!EngineObject.Exists(text)) return;
        if (value is not null) text.Text = value;
        text.Color = color ?? restingColor;
    }
}
