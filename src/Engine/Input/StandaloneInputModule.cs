namespace Zarnock.Engine.Input;

/// <summary>The standard module: mouse, fingers and keys, each event to the topmost node under the pointer.</summary>
[Unfinished("pointer events and navigation")]
public sealed class StandaloneInputModule : InputModule
{
    public override void Process() { }

    public override bool IsPointerOverNode(int pointerId) => false;
}
