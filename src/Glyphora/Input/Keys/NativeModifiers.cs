namespace Halvane;

[Flags]
public enum NativeModifiers
{
    None = 0,
    Shift = 1,
    Ctrl = 2,
    Alt = 4,
    Cmd = 8,
}
