using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>The time is up: the reel turns once more, and out of it comes a slip of paper with what the player has solved.</summary>
public sealed class QuoteChoiceFinishEventPanel : BaseEventFinishPanel
{
    [Wired] internal QuoteChoiceCategoryScrollWidget m_spinElement = null!;
    [Wired] internal UiRect m_paperTransform = null!;
    [Wired] internal Glyphora m_solvedText = null!;
    internal TweenAnchorMoveParameters m_paperShowInParameters = new TweenAnchorMoveParameters { TargetPosition = new(0, -212) }.Lasting(0.35f, TweenEase.OutQuad);
    internal TweenAnchorMoveParameters m_paperShowOutParameters = new TweenAnchorMoveParameters { TargetPosition = new(0, -196) }.Lasting(0.15f, TweenEase.InOutSine);

    [Inject] QuoteChoiceEventController Controller { get; set; } = null!;
    [Inject] QuoteChoiceStorageModel Storage { get; set; } = null!;

    protected override void InitializePanel()
    {
        // The end of the event forgets it.
        var solved = Storage.Data.AllCompletedLevelsInBundle;
        base.InitializePanel();
        m_solvedText.SetText($"{solved}");
        m_paperTransform.Node.ActiveSelf = solved > 0;
        ShowResult().Forget();
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    protected override void FinishEvent(bool sendCompletedEvent)
    {
        if (GetEventData() is not null) Controller.ClearEvent(releaseAddressableContent: false);
        base.FinishEvent(sendCompletedEvent);
    }

    async Task ShowResult()
    {
        await m_spinElement.Spin();
        await new Sequence(this).Append(m_paperTransform.DOAnchorPos(m_paperShowInParameters, reset: true)).Append(m_paperTransform.DOAnchorPos(m_paperShowOutParameters));
    }
}
