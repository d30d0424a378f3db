using Zarnock.Engine.UI;

namespace Halvane;

public enum InlineObjectMode
{
    /// <summary>Each place in the text gets a copy.</summary>
    Clone,
    /// <summary>The object itself is moved there, so only one place can show it.</summary>
    Existing,
}

/// <summary>A piece of a screen among letters.</summary>
public partial class InlineObject : InlineMedia
{
    [StateProperty] UiRect? source;
    [StateProperty] InlineObjectMode mode;
}
