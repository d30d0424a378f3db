/*
 * Keeps the saved state of skip-its: the count, flags for what has already happened, and one
 * record for each day of spending. SetSkipItsCount books what was spent, saves, and then tells the
 * subscribers. The flags are written straight into Data, so whoever sets one has to see to the
 * saving.
 */
using MemoryPack;
using R3;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Save;

namespace Zarnock.Game.Features.Offers;

/// <summary>Skip-its that were spent on a day.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class SkipItUseActivityData : BaseActivityData;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class SkipItStorage
{
    /// <summary>
    /// MemoryPack finds members by these numbers in old saves, so keep them and give a new member a
    /// new one.
    /// </summary>
    [MemoryPackOrder(0)] public int SkipItsCount { get; set; }
    [MemoryPackOrder(1)] public bool FreeSkipItUsed { get; set; }
    /// <summary>The player has got the first ones.</summary>
    [MemoryPackOrder(2)] public bool IsFeatureStarted { get; set; }
    [MemoryPackOrder(3)] public bool IsFirstReviveShown { get; set; }
    [MemoryPackOrder(4)] public List<SkipItUseActivityData> SkipItUseActivityData { get; set; } = [];
}

[StoredAs("Zarnock.Offers.SkipItDataModel")]
public sealed class SkipItDataModel : BinaryDataModel<SkipItStorage>, IAutoBindDataModel, IAutoLoadDataModel
{
    readonly ReactiveProperty<int> m_count = new();

    public ReadOnlyReactiveProperty<int> SkipItsCountReactive => m_count;

    public override object Persistence
    {
        set
        {
            base.Persistence = value;
            // Loading goes past SetSkipItsCount, so the reactive count is brought in line here,
            // after the base has set Data.
            m_count.Value = Data.SkipItsCount;
        }
    }

    /// <summary>Whatever makes them fewer counts as spent today.</summary>
    public void SetSkipItsCount(int count)
    {
        count = Math.Max(count, 0);
        // Needs the old count, so it comes before the overwriting: from 5 to 2 books 3, from 2 to
        // 5 nothing.
        if (count < Data.SkipItsCount) GetOrCreateToday().Count += Data.SkipItsCount - count;
        Data.SkipItsCount = count;
        Save();
        m_count.Value = count;
    }

    SkipItUseActivityData GetOrCreateToday()
    {
        var (days, today) = (Data.SkipItUseActivityData, UserActivityStorageModel.Today);
        if (days.Find(day => day.DateTimestamp == today) is not { } record) days.Add(record = new() { DateTimestamp = today });
        return record;
    }
}
