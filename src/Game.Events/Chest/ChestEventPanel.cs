/*
 * Adapts the shared chest panels to the sea chest and to the album. ChestEventPanel asks an
 * optional provider for a pack of cards, adds it to the rewards and picks the tutorial that
 * mentions it; without a pack it keeps to what the base does. The templates build the chest, and
 * the finish panel colours it by the name of the event.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Chest;

/// <summary>The sea chest, which holds a pack of cards on top while an album is collected.</summary>
public sealed class ChestEventPanel : BaseChestEventPanel
{
    [Inject(Optional = true)] IAlbumChestRewardProvider? AlbumRewards { get; set; }

    /// <summary>
    /// Asked again at each read, and null both without a provider and when the provider has no
    /// pack.
    /// </summary>
    RewardData? AlbumPack => AlbumRewards?.GetAlbumRewardForChest();

    protected override List<RewardData> GetRewards()
    {
        // Copies the rewards into a new list, so that adding the pack leaves the list in the
        // settings as it was.
        List<RewardData> rewards = [.. GetRewardConfig()?.Rewards ?? []];
        if (AlbumPack is { } pack) rewards.Add(pack);
        return rewards;
    }

    protected override void OpenInfoPopup()
    {
        if (AlbumPack is null) base.OpenInfoPopup();
        else UIManager.ShowPanel<ChestAlbumEventTutorialPanel>(CreateTutorialPanelData());
    }

    protected override void HideRules()
    {
        base.HideRules();
        // Hides both kinds of tutorial without asking for the pack, whose answer may have changed
        // since one was opened.
        UIManager.HidePanel<ChestAlbumEventTutorialPanel>();
    }
}

public sealed class ChestEventFinishPanel : BaseEventFinishPanel
{
    internal EventsPaletteBindersContainer m_style = new();

    protected override void InitializePanel()
    {
        m_style.InitializeFor(EventName);
        base.InitializePanel();
    }
}

sealed class ChestEventPanelTemplate : CurrencyEventPanelTemplate<ChestEventPanel>
{
    protected override Node Prize(ChestEventPanel panel)
    {
        var chest = panel.BuildChest();
        panel.m_chestEventAnimationController.Node.Add(new ChestAlbumRewardWidget().Build(UiRect.Box(196, 140, 230, -190)));
        return chest;
    }
}

sealed class ChestEventFinishPanelTemplate : Template<ChestEventFinishPanel>
{
    protected override Node Build(ChestEventFinishPanel panel)
    {
        var chest = new ChestEventAnimationController().Build();
        chest.Add(panel.m_style);
        return EventKit.TimeIsUp(panel, chest, reached: "event.gathered");
    }
}
