using Zarnock.Engine;

namespace Halvane;

/// <summary>A named mark on ranges, by which modifiers and queries pick them. Two channels are the same only when they are one object.</summary>
public sealed class RangeChannel(string name = "RangeChannel") : EngineObject(name);
