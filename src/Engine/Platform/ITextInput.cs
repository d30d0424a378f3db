namespace Zarnock.Engine.Platform;

/// <summary>Switches typing on and off. What is typed arrives in the input queue, in order with the keys.</summary>
public interface ITextInput
{
    bool IsActive { get; }

    /// <param name="isSecret">What is typed is a password: no input method learns it or offers words.</param>
    void Start(bool isSecret = false);

    void Stop();

    /// <summary>Tells an input method where the player writes, in pixels of the window, so that its list of candidates stands beside it.</summary>
    /// <param name="caretX">The caret's distance from the area's left edge.</param>
    void SetArea(Rect pixels, float caretX);

    /// <summary>Drops what is being composed.</summary>
    void ResetComposition();
}
