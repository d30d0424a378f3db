using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Screens;

/// <summary>How far it is to the next gift of the campaign. It stays on the screen.</summary>
public sealed class EndlessResultPopupProgressItemWidget : ResultPopupProgressItemWidget
{
    const float FillTime = 0.4f;

    [Wired] internal Glyphora m_title = null!;
    [Wired] internal Slider m_progressBar = null!;

    int m_solved;

    [Inject] IFerrowispGiftCore Core { get; set; } = null!;
    [Inject] FerrowispGiftDataProvider Provider { get; set; } = null!;
    [Inject] FerrowispGiftStorageModel Storage { get; set; } = null!;

    int LevelsCount => Storage.Data.TargetGiftLevel - Storage.Data.LastClaimedLevel;

    /// <summary>The way has to be older than the level that was won.</summary>
    public override bool CanShow()
    {
        Core.TryUpdateNextGift();
        return Provider.IsModuleEnabled() && Provider.HasCurrentGift() && Provider.GetCurrentLevelNumber() > Storage.Data.LastClaimedLevel;
    }

    public override int GetAddedCount() => 1;

    public override Sequence PlayHideAnimation(float delay, TweenAnchorMoveParameters parameters) => new();

    protected override void InternalPrepare()
    {
        m_solved = Provider.GetCurrentLevelNumber() - Storage.Data.LastClaimedLevel - 1;
        m_title.SetText(Terms.Translate("win.next_gift", Storage.Data.TargetGiftLevel));
        m_progressBar.Value = (float)m_solved / LevelsCount;
        ShowCount();
    }

    protected override void OnFlyEnded()
    {
        m_solved++;
        m_progressBar.ValueTo((float)m_solved / LevelsCount, FillTime).SetEase(TweenEase.OutCubic).SetId(this);
        if (m_solved == LevelsCount) m_title.SetText(Terms.Translate("win.gift_waits"));
        ShowCount();
    }

    void ShowCount() => m_currentCounterText.SetText($"{m_solved}/{LevelsCount}");
}
