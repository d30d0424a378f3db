/*
 * Chooses what sampling gives outside a texture's 0 to 1 range.
 */
namespace Zarnock.Engine.Drawing;

public enum TextureWrap
{
    Clamp,
    Repeat,
    Mirror,
}
