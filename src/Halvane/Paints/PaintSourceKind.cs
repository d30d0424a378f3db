/*
 * Selects what a PaintSource draws; a default one is Solid.
 */
namespace Halvane;

public enum PaintSourceKind : byte
{
    Solid,
    Gradient,
    Texture,
}
