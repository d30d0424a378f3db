namespace Zarnock.Engine.Scenes;

/// <summary>How far a component has come in its life, and which of the frame's lists hold it.</summary>
[Flags]
enum ComponentState
{
    Created = 0,
    Awake = 1,
    Enabled = 2,
    Started = 4,
    WaitsForStart = 8,
    InFixedUpdates = 16,
    InUpdates = 32,
    InLateUpdates = 64,
}
