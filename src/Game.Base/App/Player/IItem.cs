/*
 * Models what a player owns as an id with an amount, which Item keeps in a single reactive
 * property that Value reads and writes, so a change made through Value reaches the subscribers of
 * ReactiveValue.
 */
using R3;
using Zarnock.Game.Save;

namespace Zarnock.Game.App;

/// <summary>Something that the player owns, so much of it.</summary>
public interface IItem
{
    ReactiveProperty<double> ReactiveValue { get; }
    string? Id { get; set; }
    double Value { get; set; }

    /// <summary>Whether the player can wear or use it.</summary>
    bool IsEquipable { get; }
}

public abstract class Item : IItem
{
    public string? Id { get; set; }
    public abstract bool IsEquipable { get; }
    public ReactiveProperty<double> ReactiveValue { get; } = new(0);
    public double Value { get => ReactiveValue.Value; set => ReactiveValue.Value = value; }
}

public abstract class AbstractCurrency : Item
{
    public override bool IsEquipable => false;
}

[StoredAs("Zarnock.CoinsCurrency")]
public sealed class CoinsCurrency : AbstractCurrency
{
    /// <summary>
    /// User.AddItem matches items by id, so a new CoinsCurrency adds to the coins already held.
    /// </summary>
    public CoinsCurrency() => Id = "Coins";
}

[StoredAs("Zarnock.CrystalsCurrency")]
public sealed class CrystalsCurrency : AbstractCurrency;
