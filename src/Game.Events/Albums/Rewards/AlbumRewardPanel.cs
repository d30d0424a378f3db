using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Albums;

/// <param name="onGranted">Called when the chest is opened, and its rewards are the player's.</param>
public sealed class AlbumEventRewardPanelData(IReadOnlyList<RewardData> rewards, string titleName, int cardsCount, Action onGranted) : UIPanelData
{
    public IReadOnlyList<RewardData> Rewards => rewards;
    public string TitleName => titleName;
    public int CardsCount => cardsCount;
    public Action OnGranted => onGranted;
}

/// <summary>A chest for something that is complete. The only way out is to open it.</summary>
public abstract class AlbumRewardPanel : UiPanelAnimated<AlbumEventRewardPanelData>
{
    [Wired] internal ChestEventAnimationController m_chestAnimationController = null!;
    [Wired] internal RewardWidget m_rewardWidget = null!;
    [Wired] internal AlbumProgressBarWidget m_progressBarWidget = null!;
    [Wired] internal Glyphora m_titleSource = null!;
    [Wired] internal UIButtonWidget m_openButton = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_titleSource.SetText(Data!.TitleName);
        m_progressBarWidget.SetProgress(Data.CardsCount, Data.CardsCount);
        m_chestAnimationController.PlayCompletedAnimation();
        Subscribe(m_openButton.EventButtonClick, _ => OnOpenButtonClicked());
    }

    void OnOpenButtonClicked()
    {
        m_openButton.Interactable = false;
        m_rewardWidget.GrantUnseen(Data!.Rewards);
        Data.OnGranted();
        m_chestAnimationController.PlayOpenAnimation(() => m_rewardWidget.PlayRewardAnimation(() => InvokeHidePanel()));
    }
}

public sealed class AlbumEventCategoryRewardPanel : AlbumRewardPanel;

public sealed class AlbumEventRewardPanel : AlbumRewardPanel;

abstract class AlbumRewardPanelTemplate<T>(string note) : Template<T> where T : AlbumRewardPanel, new()
{
    protected override Node Build(T panel)
    {
        var open = Kit.SecondButton("reward.open", out var button).With(out panel.m_openButton);
        open.Add(new BackKey(button));
        var root = Kit.Popup(panel,
            Kit.Text(note, 38, FontWeight.SemiBold, Kit.SoftInk, UiRect.Box(100, 44)).OneLine(),
            Kit.Text("", 60, out panel.m_titleSource, FontWeight.ExtraBold, rect: UiRect.Box(100, 84)).OneLine(),
            (panel.m_chestAnimationController = new()).Build(RewardTemplates.Chain(UiRect.Box(0, 0), out panel.m_rewardWidget)),
            (panel.m_progressBarWidget = new()).Build(UiRect.Box(100, 110)),
            open);
        panel.m_layerOrder = RewardLayers.Rewards;
        return root;
    }
}

sealed class AlbumEventCategoryRewardPanelTemplate() : AlbumRewardPanelTemplate<AlbumEventCategoryRewardPanel>("album.page_full");

sealed class AlbumEventRewardPanelTemplate() : AlbumRewardPanelTemplate<AlbumEventRewardPanel>("album.album_full");
