using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>What becomes of a control whose entry can't run.</summary>
public enum UnavailableMenuItem { Hide, Disable }

/// <summary>Ties a child of a <see cref="GlyphoraContextMenu"/> to a command. An item without one is the model for all other entries.</summary>
[StateSource]
public sealed partial class ContextMenuItem
{
    /// <summary>Without one the item is ignored. That of the model is never seen: its copies follow it.</summary>
    [StateProperty] Node? target;

    [StateProperty(Owned = true), StateLink, HideTitle] TextCommand? command;

    /// <summary>Gets the entry's title.</summary>
    [StateProperty] GlyphoraBase? label;

    [StateProperty] UnavailableMenuItem whenUnavailable;

    /// <summary>For the model: what its target was built from, and so its copies are.</summary>
    [StateProperty] ITemplate? template;
}
