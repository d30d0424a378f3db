namespace Zarnock.Game.App;

/// <summary>A step that has its turn among others; the lower the sooner.</summary>
public interface IOrder
{
    int Order { get; }
}

public static class OrderExtension
{
    /// <summary>Compares two turns. What has none counts as 0.</summary>
    public static int Sorter<T>(T a, T b) => OrderOf(a).CompareTo(OrderOf(b));

    /// <summary>The lowest first; those with the same turn stay in their order.</summary>
    public static IEnumerable<T> InOrder<T>(this IEnumerable<T> items) => items.Order(Comparer<T>.Create(Sorter));

    static int OrderOf<T>(T item) => item is IOrder order ? order.Order : 0;
}
