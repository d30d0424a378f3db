namespace Zarnock.Engine.Input;

[Flags]
public enum KeyModifiers
{
    None = 0,
    Shift = 1,
    Ctrl = 2,
    Alt = 4,
    /// <summary>The Command key of a Mac, the Windows key elsewhere.</summary>
    Cmd = 8,
}
