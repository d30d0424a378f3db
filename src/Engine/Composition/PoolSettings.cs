namespace Zarnock.Engine.Composition;

/// <summary>How a pool grows when it is empty and something is wanted.</summary>
public enum PoolGrowth
{
    One = 0,
    Double = 1,
    None = 2,
}

/// <summary>How many objects a pool makes at first, how many at most, and how it grows in between.</summary>
public sealed record PoolSettings(int Initial = 0, int Maximum = int.MaxValue, PoolGrowth Growth = PoolGrowth.One);
