using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.ThematicForCurrency;

/// <summary>A sweet and a number: how many the player has, or else what the next level costs, with what the player has if that is too little.</summary>
public sealed class ThematicForCurrencyCounter : UiComponent
{
    [Wired] internal Glyphora m_progressSource = null!;
    [Wired] internal Node m_iconRoot = null!;
    [Wired] internal Shape m_ground = null!;
    internal bool m_showFullProgress;

    /// <summary>There is a level that costs nothing. It shows with the next number.</summary>
    public bool IsFree { get; set; }

    /// <summary>Where rewards land.</summary>
    public Node IconRoot => m_iconRoot;

    public static Node Create(UiRect rect, bool showFullProgress, out ThematicForCurrencyCounter counter)
    {
        var height = rect.SizeDelta.Y;
        counter = new() { m_showFullProgress = showFullProgress };
        counter.m_iconRoot = Kit.Icon(RewardModuleConfig.IconOf(RewardType.ThematicCurrency),
            UiRect.Box(0.8f * height, 0.8f * height, 0.6f * height, 0, Anchor.Left, Anchor.Center), Color.White);
        var text = Kit.Text("", Math.Max(0.44f * height, 26), out counter.m_progressSource, FontWeight.Bold, rect: UiRect.Fill(left: height, right: 0.2f * height));
        var pill = Kit.Pill(rect, counter.m_iconRoot, text.OneLine());
        counter.m_ground = pill.GetComponent<Shape>()!;
        pill.Add(counter);
        return pill;
    }

    public void SetProgress(int progress, int maxProgress)
    {
        if (m_showFullProgress && IsFree)
        {
            m_progressSource.SetText(Terms.Translate("offer.free"));
            m_progressSource.Color = Kit.Teal;
            return;
        }
        var isShort = m_showFullProgress && progress < maxProgress;
        m_progressSource.SetText(isShort ? $"{progress}/{maxProgress}" : $"{(m_showFullProgress ? maxProgress : progress)}");
        (m_progressSource.Color, m_ground.Color) = IsFree ? (Color.White, Kit.Teal) : (isShort ? Kit.CoralInk : Kit.Ink, Kit.CardColor);
    }

    public void SetProgressWithAnimation(int progress, int maxProgress)
    {
        SetProgress(progress, maxProgress);
        Tweens.Kill(this);
        new Sequence(this).Append(m_iconRoot.ScaleTo(1.25f, 0.08f)).Append(m_iconRoot.ScaleTo(1, 0.14f));
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}

/// <summary>On the event's button in the menu.</summary>
public sealed class ThematicForCurrencyEnterEventCounterPresenter : BaseThematicCurrencyCounterPresenter
{
    public static Node Create(UiRect rect, out ThematicForCurrencyEnterEventCounterPresenter presenter)
    {
        presenter = new() { m_counterPriority = 2 };
        var pill = ThematicForCurrencyCounter.Create(UiRect.Box(rect.SizeDelta.X, rect.SizeDelta.Y), showFullProgress: false, out presenter.m_view);
        return new("Wallet", rect: rect) { presenter, pill };
    }
}
