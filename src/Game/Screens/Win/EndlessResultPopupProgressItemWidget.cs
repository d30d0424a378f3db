using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Screens;

/// <summary>How far the present chapter of the campaign has come: the levels of one bundle. It stays on the screen.</summary>
public sealed class EndlessResultPopupProgressItemWidget : ResultPopupProgressItemWidget
{
    const float FillTime = 0.4f;

    [Wired] internal Glyphora m_title = null!;
    [Wired] internal Slider m_progressBar = null!;

    int m_solved;

    [Inject] EndlessStorageModel EndlessStorageModel { get; set; } = null!;
    [Inject] EndlessRemoteLevelsLoader EndlessRemoteLevelsLoader { get; set; } = null!;

    int LevelsCount => EndlessRemoteLevelsLoader.GetLevelsCountPerBundle();

    public override bool CanShow() => LevelsCount > 0;

    public override int GetAddedCount() => 1;

    public override Sequence PlayHideAnimation(float delay, TweenAnchorMoveParameters parameters) => new();

    protected override void InternalPrepare()
    {
        var index = EndlessStorageModel.Data.CurrentLevelIndex.Value - 1;
        m_solved = index % LevelsCount;
        m_title.SetText(Terms.Translate("win.chapter", index / LevelsCount + 1));
        m_progressBar.Value = (float)m_solved / LevelsCount;
        ShowCount();
    }

    protected override void OnFlyEnded()
    {
        m_solved++;
        m_progressBar.ValueTo((float)m_solved / LevelsCount, FillTime).SetEase(TweenEase.OutCubic).SetId(this);
        ShowCount();
    }

    void ShowCount() => m_currentCounterText.SetText($"{m_solved}/{LevelsCount}");
}
