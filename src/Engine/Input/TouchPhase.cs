/*
 * Tells where a touch stands between its beginning and end.
 */
namespace Zarnock.Engine.Input;

public enum TouchPhase
{
    Began,
    Moved,
    Stationary,
    Ended,
    Canceled,
}
