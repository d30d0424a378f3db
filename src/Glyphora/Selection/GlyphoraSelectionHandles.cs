using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>What a finger drags the ends of a selection by.</summary>
[Unfinished("the settings can name a template of it; shows nothing until texts can be selected")]
public sealed class GlyphoraSelectionHandles : UiComponent;
