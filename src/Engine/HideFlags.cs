namespace Zarnock.Engine;

/// <summary>How an object shows up in saved scenes and in tools.</summary>
[Flags]
public enum HideFlags
{
    None = 0,
    Hidden = 1,
    NotSaved = 2,
    HiddenAndNotSaved = Hidden | NotSaved,
}
