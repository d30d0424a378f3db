namespace Halvane;

/// <param name="Text">What is being composed.</param>
/// <param name="InsertionCodepoint">It is drawn before this place.</param>
/// <param name="CursorCharOffset">The input method's cursor in it; negative when it shows none.</param>
readonly record struct CompositionOverlay(string Text, int InsertionCodepoint, int CursorCharOffset)
{
    public static CompositionOverlay None => new("", 0, 0);

    public bool IsActive => Text.Length > 0;
    public bool HasCursor => CursorCharOffset >= 0;
    public int CodepointCount => Utf16.CountCodepoints(Text);
    public int CursorCodepointOffset => HasCursor ? Utf16.CountCodepoints(Text.AsSpan(0, Math.Min(CursorCharOffset, Text.Length))) : CodepointCount;
    public int Caret => InsertionCodepoint + CursorCodepointOffset;
}
