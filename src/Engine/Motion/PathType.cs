namespace Zarnock.Engine.Motion;

/// <summary>How a path runs between its points.</summary>
public enum PathType : byte
{
    Linear,
    /// <summary>A smooth curve through every point.</summary>
    CatmullRom,
    /// <summary>Each stretch has three points: the handle it leaves by, the handle it arrives by, and its end.</summary>
    Cubic,
}
