using System.Numerics;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Albums;

/// <summary>The cards, a category on each page.</summary>
public sealed class AlbumEventPanelCardsController : AlbumEvenPanelPageController<AlbumCardWidget>
{
    const int Columns = 3;

    [Wired] internal UIButtonWidget m_backButtonWidget = null!;

    AlbumCategorySettings m_category = new();

    /// <summary>A card is being chosen for a wild card.</summary>
    bool m_isChoosing;

    [Inject] AlbumEventRewardUxFlowController RewardFlow { get; set; } = null!;
    [Inject] AlbumAnalytics Analytics { get; set; } = null!;
    [Inject] IRaycastBlockerService Blocker { get; set; } = null!;
    [Inject] IAudioManager Audio { get; set; } = null!;

    protected override string SpriteAtlasId => Album.CardsAtlasId;

    public void ShowWithWildCardSelection(int pageIndex)
    {
        Show(pageIndex).Complete();
        var missing = SpawnedItems.Where(card => !card.IsCollected).ToList();
        SetChoosing(true);
        UIManager.ShowPanel<AlbumSpecialLayerPanel>(new AlbumSpecialLayerPanelData(missing, "album.choose_card", HideWildCardPanel));
    }

    protected override int GetPagesCount() => Album.CategoriesSettings.Count;

    protected override IEnumerable<AlbumCardWidget> CreateItems(int pageIndex)
    {
        m_category = Album.CategoriesSettings[pageIndex];
        m_titleText.SetText(Remote.GetLocalizedCategoryName(m_category));
        m_progressBarWidget.SetProgress(DataModel.GetCollectedCardsCount(m_category.Id), m_category.Cards.Count);

        // There is room for three rows. More cards are smaller, and more in a row.
        var columns = Math.Max((int)MathF.Ceiling(MathF.Sqrt(m_category.Cards.Count)), Columns);
        m_itemsRoot.LocalScale = new((float)Columns / columns);
        foreach (var (index, info) in m_category.Cards.Index())
        {
            var card = new AlbumCardWidget();
            Place(card.Build(info, DataModel.IsCardCollected(m_category.Id, info.Id)), index, columns, AlbumCardWidget.Size + new Vector2(40, 36));
            card.m_button.Clicked += () => UseWildCardAsync(card).Forget();
            yield return card;
        }
    }

    /// <summary>The card and its price are saved together, before anything moves.</summary>
    async Task UseWildCardAsync(AlbumCardWidget card)
    {
        if (!m_isChoosing || DataModel.WildCardScore < Album.WildCardStarsCost) return;
        SetChoosing(false);
        DataModel.AddCardToAlbumStorage(m_category.Id, card.ItemId);
        DataModel.IncreaseWildCardScore(-Album.WildCardStarsCost);
        DataModel.Save();
        Analytics.SendCollectionEvent(m_category.Id, isDuplicate: false);
        Analytics.SendGetCardEvent(card.ItemId, isWildCard: true);

        m_progressBarWidget.SetProgress(DataModel.GetCollectedCardsCount(m_category.Id), m_category.Cards.Count);
        Audio.PlaySound("word").Forget();
        await Blocker.BlockDuring(card.PlaySelectWildCardActiveAnimation().WaitAsync(DestroyToken));
        HideWildCardPanel();
        await RewardFlow.CollectRewardsAsync();
    }

    void SetChoosing(bool isChoosing)
    {
        m_isChoosing = isChoosing;
        foreach (var card in SpawnedItems) card.SetSelectable(isChoosing && !card.IsCollected);
    }

    void HideWildCardPanel()
    {
        SetChoosing(false);
        UIManager.HidePanel<AlbumSpecialLayerPanel>();
    }
}
