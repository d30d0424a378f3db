/*
 * Turns leftover skip-its into hints once the feature is off. The auto presenter describes the
 * popup and its condition: feature off and count above 0. The panel exchanges the whole count as
 * it opens, then replays the exchange as an animation until it closes. The exchange empties the
 * count, which makes the condition false, so no flag has to remember that it was done.
 */
using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Meta;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Conditions;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.Offers;

/// <summary>When skip-its are switched off, nobody is left sitting on some: each becomes a hint.</summary>
public sealed class SkipItsRollBackAutoPresenter(
    IPopupStackObservable stackObservable, PopupStackManager popupStackManager, ConditionsFactory conditionsFactory, SkipItModuleProvider provider)
    : BasePopupAutoPresenter(stackObservable, popupStackManager)
{
    protected override BaseCondition CreateCondition() => conditionsFactory.CreateCondition<SkipItsRollBackCondition>();

    protected override PopupStackData CreatePopupStackData() =>
        new() { PanelGuid = provider.GetSkipItsRollBackPopupGuid() ?? "", Priority = 100, IgnoreCooldown = true, IgnorePriority = true, IgnoreSizeLimit = true };
}

public sealed class SkipItsRollBackCondition(ISkipItModuleStatus status, ISkipItsCounter skipIts) : BaseCondition
{
    public override bool IsAvailable => !status.IsEnabled && skipIts.SkipItsCountReactive.CurrentValue > 0;
}

/// <summary>Makes the exchange as it opens, and then shows it over and over.</summary>
public sealed class SkipItsRollBackPanel : StackablePanel
{
    const string PopupId = "skipit_rollback_popup";
    const float Pause = 0.8f, CountTime = 1, RestTime = 2.5f;

    [Wired] internal UIButtonWidget m_okButtonWidget = null!;
    [Wired] internal Glyphora m_skipItsText = null!, m_hintsText = null!;
    [Wired] internal Node m_arrow = null!;

    [Inject] ISkipItsCounter SkipIts { get; set; } = null!;
    [Inject] RewardApplyBehaviourFactory Rewards { get; set; } = null!;
    [Inject] AnalyticsProvider AnalyticsProvider { get; set; } = null!;

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        AnalyticsProvider.SendOfferShowPopupEvent(PopupId, "skipit", "main", 0, "");
        // Lets one click through, so a quick second tap neither reports nor closes again.
        Subscribe(m_okButtonWidget.EventButtonClick.Take(1), _ =>
        {
            AnalyticsProvider.SendPopupActionEvent(PopupId, "ok");
            OnClosePanel(EStackablePanelCloseAction.Close);
        });
        // Read before the exchange, which brings the live count to 0, while the animation still
        // needs the old one.
        var count = SkipIts.SkipItsCountReactive.CurrentValue;
        Exchange(count);
        Show(0);
        // With 5 skip-its, each round starts at 5 and +0, counts to 0 and +5 within a second, and
        // rests. It loops without end, so DeInitialize has to kill it.
        new Sequence(this)
            .Append(() => Show(0)).AppendPause(Pause)
            .Append(Tween.FromTo(0f, count, CountTime, exchanged => Show((int)exchanged))).Join(m_arrow.PunchPosition(new(30, 0, 0), CountTime, vibrato: 2))
            .Append(m_hintsText.Node.PunchScale(new(0.25f), 0.3f, vibrato: 1)).AppendPause(RestTime)
            .SetLoops(-1);

        void Show(int exchanged)
        {
            m_skipItsText.SetText($"{count - exchanged}");
            m_hintsText.SetText($"+{exchanged}");
        }
    }

    public override void DeInitialize()
    {
        base.DeInitialize();
        Tweens.Kill(this);
    }

    void Exchange(int count)
    {
        // Spending goes first, so hints come only for what was really taken. Without
        // ignoreFreeSkipIt an unused free one would pay instead: the count would stay, and the
        // popup could give hints for it again.
        if (!SkipIts.TrySpendSkipItsCount(count, ignoreFreeSkipIt: true)) return;
        Rewards.InstantApplyReward(new() { RewardType = RewardType.Hint, Value = count });
        // Reported twice with the same count, as skip-its spent and as hints got.
        AnalyticsProvider.SendGameSpendItemEvent(SkipItsConstants.RewardId, SkipItsConstants.RewardId, count, PopupId, includeInGameParameters: false);
        AnalyticsProvider.SendGetItemEvent("hint", HintsConstants.ClassicHintName, "free", count, PopupId, "");
    }
}
