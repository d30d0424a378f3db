namespace Halvane;

/// <summary>What stands between a component's own text and the one it shows.</summary>
[Flags]
public enum TextOverrideSource
{
    None = 0,
    SetText = 1,
    Resolver = 2,
}
