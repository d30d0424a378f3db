/*
 * Tells mouse, finger and pen events apart; Mouse is the default value.
 */
namespace Halvane;

public enum PointerKind
{
    Mouse,
    Touch,
    Pen,
}
