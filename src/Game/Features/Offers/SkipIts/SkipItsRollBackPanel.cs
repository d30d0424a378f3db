using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Meta;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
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
        Subscribe(m_okButtonWidget.EventButtonClick.Take(1), _ =>
        {
            AnalyticsProvider.SendPopupActionEvent(PopupId, "ok");
            OnClosePanel(EStackablePanelCloseAction.Close);
        });
        var count = SkipIts.SkipItsCountReactive.CurrentValue;
        Exchange(count);
        Show(0);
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
        if (!SkipIts.TrySpendSkipItsCount(count, ignoreFreeSkipIt: true)) return;
        Rewards.InstantApplyReward(new() { RewardType = RewardType.Hint, Value = count });
        AnalyticsProvider.SendGameSpendItemEvent(SkipItsConstants.RewardId, SkipItsConstants.RewardId, count, PopupId, includeInGameParameters: false);
        AnalyticsProvider.SendGetItemEvent("hint", HintsConstants.ClassicHintName, "free", count, PopupId, "");
    }
}

sealed class SkipItsRollBackPanelTemplate : Template<SkipItsRollBackPanel>
{
    protected override Node Build(SkipItsRollBackPanel panel)
    {
        var ok = Kit.MainButton("common.continue", out var button).With(out panel.m_okButtonWidget);
        ok.Add(new BackKey(button));
        return Kit.Popup(panel,
            Kit.Title("skipit.exchange"),
            Kit.Box(UiRect.Box(100, 340), Kit.Paper, Kit.CardCorner,
                Side(RewardType.SkipIt, -210, out panel.m_skipItsText),
                panel.m_arrow = Kit.Icon("chevron-right", UiRect.Box(90, 90, 0, 40), Kit.SoftInk),
                Side(RewardType.Hint, 210, out panel.m_hintsText)),
            Kit.Note("skipit.exchange_note", lines: 2),
            ok);
    }

    static Node Side(RewardType type, float x, out Glyphora count) => new($"{type}", rect: UiRect.Box(240, 300, x))
    {
        Kit.Icon(RewardModuleConfig.IconOf(type), UiRect.Box(190, 190, anchor: Anchor.Top), Color.White),
        Kit.Text("", 64, out count, FontWeight.ExtraBold, rect: UiRect.Row(90, anchor: 0)),
    };
}
