using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Gifts;

/// <summary>The way to the next gift, on the button of the campaign. After a won level it is seen to get shorter.</summary>
public sealed class FerrowispGiftWidget : CampaignButtonPart
{
    const float Width = 620, StepWidth = 96, FinalWidth = 150, MarkHeight = 48;

    [Wired] internal UiRect m_stepRectTransform = null!, m_fill = null!;
    [Wired] internal Glyphora m_stepNumberText = null!, m_finalStepNumberText = null!;
    [Wired] internal Shape m_finalStepBackImage = null!;
    [Wired] internal Node m_gift = null!;
    [Wired] internal ParticleSystem m_particleSystem = null!;

    internal float m_startDelay = 0.3f, m_sliderUpdateDuration = 0.2f;

    readonly CompositeDisposable m_subscriptions = [];
    bool m_isShown;
    Action<bool> m_makeRoom = static _ => { };

    /// <summary>0 at the beginning of the way; at 1 the player's mark lies on the gift's.</summary>
    public float SliderValue { get; private set; }

    [Inject] IFerrowispGiftCore Core { get; set; } = null!;
    [Inject] FerrowispGiftDataProvider Provider { get; set; } = null!;
    [Inject] FerrowispGiftStorageModel Storage { get; set; } = null!;
    [Inject] SignalBus Signals { get; set; } = null!;

    public static FerrowispGiftWidget Create()
    {
        var widget = new FerrowispGiftWidget();
        widget.Build();
        return widget;
    }

    public override void Show(Action<bool> makeRoom)
    {
        m_makeRoom = makeRoom;
        if (!m_isShown) Signals.Listen<FerrowispGiftClaimedSignal>(m_subscriptions, UpdateState);
        m_isShown = true;
        if (!Tweens.IsPlaying(this)) UpdateState();
    }

    public override void Hide()
    {
        if (m_isShown) m_subscriptions.Clear();
        m_isShown = false;
        Tweens.Kill(this, complete: true);
    }

    protected override void OnDestroyed() => Hide();

    void Build()
    {
        var final = Kit.Box(UiRect.Box(FinalWidth, MarkHeight, -FinalWidth / 2, 0, Anchor.Right, Anchor.Center), Kit.TealEdge, Corners.Round,
            m_gift = Kit.Icon("gift", UiRect.Box(34, 34, 36, 0, Anchor.Left, Anchor.Center), Color.White),
            Kit.Text("", 30, out m_finalStepNumberText, FontWeight.Bold, Color.White, UiRect.Fill(left: 56, right: 14)).OneLine(),
            RewardTemplates.Sparks(out m_particleSystem, reach: 0.4f));
        m_finalStepBackImage = final.GetComponent<Shape>()!;
        _ = new Node("Gift", active: false, rect: UiRect.Box(Width, MarkHeight, 0, 44, Anchor.Bottom))
        {
            this,
            Kit.Box(UiRect.Box(Width, 16), Kit.TealEdge, Corners.Round),
            Kit.Box(m_fill = UiRect.Box(0, 16, anchor: Anchor.Left), Kit.Gold, Corners.Round),
            Kit.Box(m_stepRectTransform = UiRect.Box(StepWidth, MarkHeight, 0, 0, Anchor.Left, Anchor.Center), Kit.CardColor, Corners.Round,
                Kit.Text("", 30, out m_stepNumberText, FontWeight.Bold, rect: UiRect.Fill(left: 8, right: 8)).OneLine()),
            final,
        };
    }

    /// <summary>The levels before the gift share the way up to its mark.</summary>
    static float GetSliderValue(int start, int current, int final)
    {
        const float PreFinal = 1 - FinalWidth / (Width - StepWidth);
        return current >= final ? 1 : final - start <= 1 ? PreFinal : PreFinal * Math.Max(current - start, 0) / (final - start - 1);
    }

    void UpdateState()
    {
        Core.TryUpdateNextGift();
        m_makeRoom(Node.ActiveSelf = Provider.CanShowWidget());
        if (!Node.ActiveSelf) return;
        var (stored, level) = (Storage.Data, Provider.GetCurrentLevelNumber());
        m_finalStepNumberText.SetText($"{stored.TargetGiftLevel}");
        if (!stored.IsNeedPlayProgressAnimation)
        {
            ShowStep(level);
            return;
        }
        stored.IsNeedPlayProgressAnimation = false;
        Storage.Save();
        ShowStep(level - 1);
        PlayProgressAnimation(level);
    }

    void ShowStep(int level)
    {
        m_stepNumberText.SetText($"{level}");
        (m_finalStepBackImage.Color, m_finalStepNumberText.Color) = level == Storage.Data.TargetGiftLevel ? (Kit.Gold, Kit.Ink) : (Kit.TealEdge, Color.White);
        SetSliderValue(ValueAt(level));
    }

    float ValueAt(int level) => GetSliderValue(Storage.Data.LastClaimedLevel, level, Storage.Data.TargetGiftLevel);

    void SetSliderValue(float value)
    {
        var x = StepWidth / 2 + (SliderValue = value) * (Width - StepWidth);
        (m_stepRectTransform.AnchoredPosition, m_fill.SizeDelta) = (new(x, 0), m_fill.SizeDelta with { X = x });
    }

    void PlayProgressAnimation(int level)
    {
        var step = new Sequence(this).AppendPause(m_startDelay)
            .Append(Tween.FromTo(SliderValue, ValueAt(level), m_sliderUpdateDuration, SetSliderValue)).Join(m_stepRectTransform.Node.Swell(1.2f, 0.1f))
            .Append(() => ShowStep(level))
            .Append(m_finalStepBackImage.Node.Swell(1.1f));
        if (level == Storage.Data.TargetGiftLevel) step.Join(m_gift.Swell(1.6f)).Join(() => m_particleSystem.Play());
    }
}
