namespace Zarnock.Engine.Input;

public enum InputEventKind
{
    KeyDown,
    KeyUp,
    /// <summary>Text that no key produced by itself: from an input method, a dictation, a character panel.</summary>
    Text,
    /// <summary>Text still being composed, shown but not yet part of what is written.</summary>
    Composition,
    CompositionEnd,
    MouseMove,
    MouseDown,
    MouseUp,
    Wheel,
    TouchDown,
    TouchMove,
    TouchUp,
    TouchCancel,
    FileDrop,
    TextDrop,
}
