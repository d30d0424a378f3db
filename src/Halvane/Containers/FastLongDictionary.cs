namespace Halvane;

/// <inheritdoc/>
public sealed class FastLongDictionary<T>(int capacity = 16) : FastDictionary<long, T>(capacity);
