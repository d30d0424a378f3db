namespace Halvane;

/// <inheritdoc/>
public sealed class FastIntDictionary<T>(int capacity = 16) : FastDictionary<int, T>(capacity);
