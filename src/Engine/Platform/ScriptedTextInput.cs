/*
 * Records typing requests as plain state with no input method behind them: later calls overwrite
 * earlier ones, while resets add up.
 */
namespace Zarnock.Engine.Platform;

/// <summary>Remembers what was asked of it.</summary>
public sealed class ScriptedTextInput : ITextInput
{
    public bool IsActive { get; private set; }
    public bool IsSecret { get; private set; }
    public Rect Area { get; private set; }
    public float CaretX { get; private set; }
    public int Resets { get; private set; }

    public void Start(bool isSecret = false) => (IsActive, IsSecret) = (true, isSecret);
    /// <summary>
    /// Leaves IsSecret, the area and the caret as last set; the next Start overwrites only the
    /// first.
    /// </summary>
    public void Stop() => IsActive = false;
    public void SetArea(Rect pixels, float caretX) => (Area, CaretX) = (pixels, caretX);
    public void ResetComposition() => Resets++;
}
