/*
 * Selects which buffers a clear fills; Depth | Stencil, 6, keeps the colour.
 */
namespace Zarnock.Engine.Drawing;

[Flags]
public enum ClearFlags
{
    Color = 1,
    Depth = 2,
    Stencil = 4,
    All = 7,
}
