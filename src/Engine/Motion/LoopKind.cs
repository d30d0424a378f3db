namespace Zarnock.Engine.Motion;

/// <summary>How a movement that plays several times goes on after each round.</summary>
public enum LoopKind : byte
{
    /// <summary>Every round starts where the first did.</summary>
    Restart,
    /// <summary>Every second round runs backwards.</summary>
    BackAndForth,
    /// <summary>Every round starts where the last ended. A sequence restarts instead.</summary>
    Continue,
}
