namespace Halvane;

/// <summary>A key that was pressed. Who knows what it means sets the action.</summary>
public struct KeyResolve(NativeKeyCode key, NativeModifiers modifiers)
{
    public readonly NativeKeyCode key = key;
    public readonly NativeModifiers modifiers = modifiers;
    public EditAction action;

    internal readonly bool IsEnter => key is NativeKeyCode.Return or NativeKeyCode.KeypadEnter;
}

/// <summary>A keyboard is about to be shown. Who knows which sets it.</summary>
public struct KeyboardRequest
{
    public NativeKeyboardConfig? config;
}
