using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>The menu of a selection, drawn on the canvas.</summary>
[Unfinished("the settings can name a template of it; shows nothing until texts can be selected")]
public abstract class TextContextMenu : UiComponent;
