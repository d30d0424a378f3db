/*
 * InputState shifts 1 by these values: Middle gives mask 4.
 */
namespace Zarnock.Engine.Input;

public enum PointerButton
{
    Primary,
    Secondary,
    Middle,
}
