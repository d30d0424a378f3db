/*
 * Shows a closed chest for a finished set of cards and gives out its rewards once the player opens
 * it. The data carries the rewards, the title, the card count and a callback; ShowPanel fills the
 * widgets from it and waits for the open button. A click grants first and animates afterwards, and
 * the panel hides itself when the last animation reports its end.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Rewards;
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

    [Inject] IAudioManager Audio { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        Audio.PlaySound("won").Forget();
        base.ShowPanel(showInstant);
        m_titleSource.SetText(Data!.TitleName);
        // The count serves as both progress and total, so the bar is full: 9 cards read as 9 of 9.
        m_progressBarWidget.SetProgress(Data.CardsCount, Data.CardsCount);
        m_chestAnimationController.PlayCompletedAnimation();
        Subscribe(m_openButton.EventButtonClick, _ => OnOpenButtonClicked());
    }

    void OnOpenButtonClicked()
    {
        m_openButton.Retire();
        // Granting and the callback come before the animations, so neither depends on the chest or
        // the rewards playing to their end.
        m_rewardWidget.GrantUnseen(Data!.Rewards);
        Data.OnGranted();
        m_chestAnimationController.PlayOpenAnimation(() => m_rewardWidget.PlayRewardAnimation(() => InvokeHidePanel()));
    }
}

/// <summary>
/// Adds nothing but a type of its own, by which a template can be bound to this panel and not to
/// its sibling.
/// </summary>
public sealed class AlbumEventCategoryRewardPanel : AlbumRewardPanel;

public sealed class AlbumEventRewardPanel : AlbumRewardPanel;
