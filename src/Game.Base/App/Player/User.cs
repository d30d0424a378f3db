/*
 * Keeps the player's items and equipment in the UserModel that Data gives, and raises events as
 * they change. Adding an item merges it by id into what is owned and may go on to equip it. Coins
 * are an item like others, with their amount mirrored in a reactive property of this class.
 * Loading can put another model into Data, so the Persistence setter moves the mirror and the
 * bonus timer over to it.
 */
using R3;
using Zarnock.Game.Save;

namespace Zarnock.Game.App;

/// <summary>The player: coins and other items, and how far the levels are. Who changes something saves it.</summary>
[StoredAs("Zarnock.User")]
public sealed class User : DataModel<UserModel>, IAutoBindDataModel, IAutoLoadDataModel
{
    readonly ReactiveProperty<double> m_coinsCountReactive = new(0);
    IDisposable? m_coinsSubscription;

    public event Action<IItem>? EventItemEquiped;
    public event Action<IItem?>? EventItemUnequiped;
    /// <summary>One item took the place of another of its kind.</summary>
    public event Action<IItem, IItem>? EventEquipedItemChanged;
    public event Action<IItem>? EventItemAdded;

    public ReadOnlyReactiveProperty<double> CoinsCountReactive => m_coinsCountReactive;

    public double CoinsCount
    {
        get => GetOrCreateItem<CoinsCurrency>().Value;
        set => GetOrCreateItem<CoinsCurrency>().Value = value;
    }

    public override object Persistence
    {
        get => base.Persistence;
        set
        {
            // Held on to because its bonus timer has to be stopped after Data has moved on to the
            // loaded model.
            var former = Data;
            base.Persistence = value;
            former.EndTimer();
            m_coinsSubscription?.Dispose();
            // Subscribing delivers the current amount at once, so the mirror is right straight
            // after a load, and those who watch CoinsCountReactive need not subscribe again.
            m_coinsSubscription = GetOrCreateItem<CoinsCurrency>().ReactiveValue.Subscribe(count => m_coinsCountReactive.Value = count);
            Data.AfterLoad();
        }
    }

    public IItem? GetItem(string itemId) => Data.Items.Find(item => item.Id == itemId);

    /// <summary>Exactly of this class; those derived from it are other kinds.</summary>
    public T? GetItem<T>() where T : class, IItem => GetItems<T>().FirstOrDefault();

    public IEnumerable<T> GetItems<T>() where T : class, IItem => Data.Items.Where(item => item.GetType() == typeof(T)).Cast<T>();

    public T GetOrCreateItem<T>() where T : class, IItem, new()
    {
        if (GetItem<T>() is { } known) return known;
        var item = new T { Value = 0 };
        AddItem(item);
        // Looked up again because AddItem puts the new object in the list only if no owned item
        // has its id.
        return GetItem<T>() ?? item;
    }

    /// <summary>Adds to what the player has of the item.</summary>
    public void AddItem(IItem item, bool autoEquip = true, bool autoUnequip = true)
    {
        var owned = Data.Items.Find(known => known.Id == item.Id);
        if (owned is not null)
        {
            // The owned object stays and its amount grows: 50 held and 20 added make 70, without
            // EventItemAdded.
            owned.Value += item.Value;
        }
        else
        {
            Data.Items.Add(owned = item);
            EventItemAdded?.Invoke(item);
        }
        if (autoEquip && owned.IsEquipable) EquipItem(owned, autoUnequip);
    }

    /// <summary>Takes as much of an item as the given one holds. What the player doesn't own stays so.</summary>
    public void DecreaseItem<T>(T item) where T : class, IItem
    {
        if (GetItems<T>().FirstOrDefault(known => known.Id == item.Id) is { } owned) owned.Value -= item.Value;
    }

    public bool IsEquippedItem(IItem item) => Data.EquippedItems.Exists(equipped => equipped.Id == item.Id);

    public IItem? GetEquippedItem(Type type) => Data.EquippedItems.Find(item => item.GetType() == type);

    /// <summary>
    /// Unlike the overload that takes an item, this one leaves others of the same class equipped by
    /// default. An id that the player doesn't own changes nothing.
    /// </summary>
    public void EquipItem(string itemId, bool unequipSameType = false)
    {
        if (!string.IsNullOrWhiteSpace(itemId)) EquipItem(GetItem(itemId), unequipSameType);
    }

    public void EquipItem(IItem? item, bool unequipSameType = true)
    {
        if (item is null) return;
        // Looked up before the new item joins the list, where the search by class could find the
        // new one instead.
        var previous = unequipSameType ? GetEquippedItem(item.GetType()) : null;
        UnequipItem(previous);
        Data.EquippedItems.Add(item);
        EventItemEquiped?.Invoke(item);
        if (previous is not null) EventEquipedItemChanged?.Invoke(previous, item);
    }

    public void UnequipItem(IItem? item)
    {
        if (item is not null) UnequipItem(item.Id!);
    }

    public void UnequipItem(string itemId)
    {
        Data.EquippedItems.RemoveAll(item => item.Id == itemId);
        // Raised even if nothing was equipped under this id, and with null if no owned item has
        // it.
        EventItemUnequiped?.Invoke(GetItem(itemId));
    }

    /// <summary>A level begins, or begins again.</summary>
    public void IncAttemptsCount()
    {
        // Attempts belong to one level index: with 2 at index 4, another start there makes 3,
        // while a start at index 5 sets the count to 1.
        if (Data.AttemptsLevel == Data.CurrentLevelIndex.Value) Data.AttemptsCount++;
        else (Data.AttemptsLevel, Data.AttemptsCount) = (Data.CurrentLevelIndex.Value, 1);
        Save();
    }
}
