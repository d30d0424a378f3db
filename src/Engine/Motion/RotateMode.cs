namespace Zarnock.Engine.Motion;

/// <summary>What the angles given to a rotation mean.</summary>
public enum RotateMode : byte
{
    /// <summary>Where to end, by the shortest way.</summary>
    Shortest,
    /// <summary>Where to end, counted in full: 720 turns twice.</summary>
    FullTurns,
    /// <summary>How far to turn, about the axes of the world.</summary>
    AddInWorld,
    /// <summary>How far to turn, about the object's own axes.</summary>
    AddInLocal,
}
