namespace Zarnock.Engine.Scenes;

/// <summary>How far a component has come in its life.</summary>
[Flags]
enum ComponentState
{
    Created = 0,
    Awake = 1,
    Enabled = 2,
    Started = 4,
}
