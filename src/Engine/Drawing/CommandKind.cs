/*
 * CommandList stamps one on each recorded Command, which settles what its fields mean.
 */
namespace Zarnock.Engine.Drawing;

enum CommandKind
{
    SetTarget,
    Clear,
    SetViewport,
    SetScissor,
    SetViewProjection,
    SetGlobal,
    Draw,
    Invoke,
    IncrementUpdateCount,
}
