using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

public enum InlineObjectMode
{
    /// <summary>Each place in the text gets one of its own, built from the template.</summary>
    Clone,
    /// <summary>The source is moved there, so only one place can show it.</summary>
    Existing,
}

/// <summary>A piece of a screen among letters.</summary>
public partial class InlineObject : InlineMedia
{
    [StateProperty] ITemplate? template;
    [StateProperty] UiRect? source;
    [StateProperty] InlineObjectMode mode;
}
