using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Rewards;
using CategoryAttribute = System.ComponentModel.CategoryAttribute;
using DisplayNameAttribute = System.ComponentModel.DisplayNameAttribute;

namespace Zarnock.Game.Events.Albums;

public sealed class AlbumEventDebugInitializer(Container container) : BaseModuleDebugController<AlbumEventDebug>(container);

public sealed class AlbumEventDebug : BaseModuleDebug
{
    const string Section = "AlbumEvent", Nothing = "None";

    [Inject] readonly AlbumDataModel m_dataModel = null!;
    [Inject] readonly AlbumRemoteDataProvider m_remote = null!;
    [Inject] readonly RewardApplyBehaviourFactory m_behaviours = null!;
    [Inject] readonly Container m_container = null!;

    // The category counts round and round through what there is.
    int m_category, m_card;

    /// <summary>Below 0 before a choice.</summary>
    int m_rarity = -1;

    [Category(Section), Sort(1), DisplayName("Category Name")] public string CategoryName => Chosen?.Id ?? Nothing;
    [Category(Section), Sort(4), DisplayName("Card Name")] public string CardName => MissingCard?.Id ?? Nothing;
    [Category(Section), Sort(9), DisplayName("Pack Rarity")] public string PackRarity => AlbumModuleConstants.PackLabels.ElementAtOrDefault(m_rarity) ?? Nothing;

    /// <summary>The cards of the pack, as a JSON array of their ids.</summary>
    [Category(Section), Sort(12), DisplayName("Reward Id")] public string RewardId { get; set; } = "";

    [Category(Section), Sort(13), DisplayName("Wild Card Score")]
    public int WildCardScore
    {
        get => m_dataModel.WildCardScore;
        set => m_dataModel.SetWildCardScore(value);
    }

    AlbumCategorySettings? Chosen => At(m_remote.GetCurrentAlbumSettings()?.CategoriesSettings ?? [], m_category);
    List<AlbumCardInfo> MissingCards => Chosen?.Cards.FindAll(card => !m_dataModel.IsCardCollected(Chosen.Id, card.Id)) ?? [];
    AlbumCardInfo? MissingCard => At(MissingCards, m_card);

    [Category(Section), Sort(0), DisplayName("<")] public void PreviousCategory() => Choose(m_category - 1, 0, m_rarity);
    [Category(Section), Sort(2), DisplayName(">")] public void NextCategory() => Choose(m_category + 1, 0, m_rarity);
    [Category(Section), Sort(3), DisplayName("<")] public void PreviousCard() => Choose(m_category, m_card - 1, m_rarity);
    [Category(Section), Sort(5), DisplayName(">")] public void NextCard() => Choose(m_category, m_card + 1, m_rarity);
    [Category(Section), Sort(8), DisplayName("<")] public void PreviousPackRarity() =>
        Choose(m_category, m_card, Wrap(Math.Max(m_rarity, 0) - 1, AlbumModuleConstants.PackLabels.Count));
    [Category(Section), Sort(10), DisplayName(">")] public void NextPackRarity() => Choose(m_category, m_card, Wrap(m_rarity + 1, AlbumModuleConstants.PackLabels.Count));

    [Category(Section), Sort(6), DisplayName("Get Card")]
    public void GetCard()
    {
        if (MissingCard is not { } card) return;
        m_dataModel.AddCardToAlbumStorage(Chosen!.Id, card.Id);
        m_dataModel.Save();
        Choose(m_category, m_card, m_rarity);
    }

    [Category(Section), Sort(7), DisplayName("Clear Progress")]
    public void ClearProgress()
    {
        m_dataModel.ClearCollectedCards();
        Choose(m_category, 0, m_rarity);
    }

    [Category(Section), Sort(11), DisplayName("Open Selected Pack")]
    public void OpenSelectedPack()
    {
        var pack = new RewardData { RewardType = RewardType.AlbumPack, RewardId = RewardId, Value = Math.Max(m_rarity, 0) + 1 };
        m_behaviours.Grant(pack);
        m_container.Resolve<PellorDebugRuntime>().IsOpen = false;
        m_behaviours.OpenPack(pack).Forget();
    }

    static int Wrap(int index, int count) => (index % count + count) % count;

    static T? At<T>(IReadOnlyList<T> items, int index) where T : class => items.Count == 0 ? null : items[Wrap(index, items.Count)];

    void Choose(int category, int card, int rarity)
    {
        (m_category, m_rarity) = (category, rarity);
        // Where a card was taken, the next one is.
        m_card = MissingCards is { Count: > 0 and var count } ? Wrap(card, count) : 0;
        foreach (var name in (string[])[nameof(CategoryName), nameof(CardName), nameof(PackRarity), nameof(WildCardScore)]) OnPropertyChanged(name);
    }
}
