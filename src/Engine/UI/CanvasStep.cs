namespace Zarnock.Engine.UI;

/// <summary>The order in which the components of a canvas are rebuilt; <see cref="UI.Layout"/> runs between the first two.</summary>
public enum CanvasStep
{
    PreLayout,
    /// <summary>All rectangles have their final size.</summary>
    PostLayout,
    /// <summary>Rectangles are clipped; now meshes and materials are made.</summary>
    PreRender,
}
