/*
 * Gives each cursor shape the number of its namesake in the engine's CursorShape, so a cast is
 * enough to turn one into the other. A new member needs its counterpart there first. The numbers
 * are compiled in as constants, so this enum and its users must be built again when those of
 * CursorShape change.
 */
using Zarnock.Engine.Platform;

namespace Halvane;

/// <summary>The shapes that <see cref="Cursors"/> can be asked for. The window knows them all.</summary>
public enum CursorType
{
    Default = CursorShape.Default,
    Text = CursorShape.Text,
    Link = CursorShape.Link,
    Crosshair = CursorShape.Crosshair,
    Move = CursorShape.Move,
    NotAllowed = CursorShape.NotAllowed,
    Help = CursorShape.Help,
    Wait = CursorShape.Wait,
    Progress = CursorShape.Progress,
    Grab = CursorShape.Grab,
    Grabbing = CursorShape.Grabbing,
    ResizeHorizontal = CursorShape.ResizeHorizontal,
    ResizeVertical = CursorShape.ResizeVertical,
    ResizeNWSE = CursorShape.ResizeNWSE,
    ResizeNESW = CursorShape.ResizeNESW,
    ColResize = CursorShape.ColResize,
    RowResize = CursorShape.RowResize,
    ZoomIn = CursorShape.ZoomIn,
    ZoomOut = CursorShape.ZoomOut,
    ContextMenu = CursorShape.ContextMenu,
    Cell = CursorShape.Cell,
    Copy = CursorShape.Copy,
    Alias = CursorShape.Alias,
    NoDrop = CursorShape.NoDrop,
    VerticalText = CursorShape.VerticalText,
    AllScroll = CursorShape.AllScroll,
}
