using System;
using System.Collections.Generic;
using System.Linq;

namespace Halvane.Generator;

/// <summary>An array that compares by its items, as the incremental steps need it.</summary>
readonly struct EquatableArray<T>(IEnumerable<T> items) : IEquatable<EquatableArray<T>> where T : IEquatable<T>
{
    readonly T[]? items = items.ToArray();

    public T[] Items => items ?? [];

    public bool Equals(EquatableArray<T> other) => Items.SequenceEqual(other.Items);
    public override bool Equals(object? other) => other is EquatableArray<T> array && Equals(array);
    public override int GetHashCode() => Items.Aggregate(17, (hash, item) => hash * 31 + item.GetHashCode());
}
