using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Leagues;

/// <summary>The card of one achievement: locked, with the last goal that was reached, or finished, and how far it is to the next.</summary>
public class AchievementWidget : UiComponent
{
    [Wired] internal Node m_lockedRoot = null!, m_finishedRoot = null!;
    [Wired] internal Image m_picture = null!;
    [Wired] internal Glyphora m_nameText = null!, m_progressGoalText = null!;
    [Wired] internal Glyphora m_descriptionText = null!, m_levelsCounterText = null!, m_progressText = null!;
    [Wired] internal Slider m_lineProgress = null!;
    [Wired] internal UIButtonWidget m_button = null!;
    [Wired] internal LockAnimation m_lockAnimation = null!;
    internal float m_progressBarMinValue = 0.05f;

    [Inject] AchievementsProvider Provider { get; set; } = null!;

    public static string Shorten(float value) => value.ToShortString(decimalPlaces: 0, cutZeros: true);

    public void Show(AchievementConfig config, AchievementProgressData progress, AchievementResourceParameters looks)
    {
        var (level, count) = (progress.AchievementLevel, config.AcvhievementGoals.Count);
        var (from, to) = (level < 1 ? 0 : config.GetGoal(level - 1), config.GetGoal(level));
        var start = GetStart(from);
        var share = level >= count || to <= start ? 1 : (progress.Progress - start) / (to - start);

        (m_picture.Sprite, m_picture.Color) = (Resources.Load<Sprite>(looks.Picture), Color.White.WithAlpha(level > 0 ? 1 : 0.5f));
        (m_lockedRoot.ActiveSelf, m_finishedRoot.ActiveSelf) = (level < 1, level >= count);
        m_nameText.SetText(Terms.Translate($"finisher.{looks.Id}"));
        m_progressGoalText.SetText(level < 1 ? "" : Shorten(from));
        m_lineProgress.Value = share > 0 ? Math.Max(share, m_progressBarMinValue) : 0;
        m_descriptionText.SetText(Provider.GetDescription(config.AchievementType, level));
        m_levelsCounterText.SetText($"{level} / {count}");
        m_progressText.SetText(level >= count ? Terms.Translate("level_max") : GetCurrentProgressText(progress.Progress, from, to));
    }

    /// <summary>What an empty bar stands for: the numbers under it count from there.</summary>
    protected virtual float GetStart(float previousGoal) => 0;

    protected virtual string GetCurrentProgressText(float progress, float previousGoal, float goal) => $"{progress.ToShortString()} / {goal.ToShortString()}";

    protected override void OnAwake() => m_button.AddListener(() =>
    {
        Tweens.Kill(this, complete: true);
        m_picture.Node.PunchScale(new(0.12f), 0.35f, vibrato: 4).SetId(this);
        if (m_lockedRoot.ActiveSelf) m_lockAnimation.PlayLockedAnimation();
    });

    protected override void OnDestroyed() => Tweens.Kill(this);

    internal Node Build()
    {
        const float Left = 290, Right = 50;
        m_lockedRoot = Kit.Box(UiRect.Box(60, 60, 14, 14, Anchor.TopRight), Kit.Track, Corners.Round, Kit.Icon("lock", UiRect.Box(36, 36), Kit.SoftInk));
        m_finishedRoot = Kit.Box(UiRect.Box(60, 60, 14, 14, Anchor.TopRight), Kit.Teal, Corners.Round, Kit.Icon("check", UiRect.Box(38, 38), Color.White));
        var card = Kit.Card(UiRect.Box(960, 300),
            Kit.Box(UiRect.Box(208, 208, 46, anchor: Anchor.Left), Kit.PaleSky, 36,
                ContestKit.Picture("", UiRect.Box(136, 136, 0, 18), out m_picture), m_lockedRoot, m_finishedRoot,
                Kit.Text("", 34, out m_progressGoalText, FontWeight.ExtraBold, rect: UiRect.Row(48, 14, 0))),
            Kit.Text("", 44, out m_nameText, FontWeight.Bold, rect: UiRect.Row(62, -42, left: Left, right: Right + 110), alignment: HorizontalAlignment.Left).OneLine(),
            Kit.Text("", 34, out m_levelsCounterText, FontWeight.Bold, Kit.SoftInk, UiRect.Row(62, -44, left: Left, right: Right), HorizontalAlignment.Right),
            Kit.Text("", 34, out m_descriptionText, color: Kit.SoftInk, rect: UiRect.Row(50, -108, left: Left, right: Right), alignment: HorizontalAlignment.Left).OneLine(),
            Kit.Text("", 32, out m_progressText, FontWeight.SemiBold, rect: UiRect.Row(46, 80, 0, left: Left, right: Right), alignment: HorizontalAlignment.Left),
            Kit.Progress(UiRect.Row(26, 48, 0, left: Left, right: Right), out m_lineProgress));
        card.Add(this);
        card.Add(m_lockAnimation = new() { m_lockScaleRoot = m_lockedRoot });
        card.Add(new Button { Transition = ControlTransition.None });
        return card.With(out m_button);
    }
}

/// <summary>Counts the leagues from the last goal on.</summary>
public sealed class LeagueUpAchievementWidget : AchievementWidget
{
    protected override float GetStart(float previousGoal) => previousGoal;

    protected override string GetCurrentProgressText(float progress, float previousGoal, float goal) =>
        $"{Shorten(progress - previousGoal)} / {Shorten(goal - previousGoal)}";
}

sealed class PlainAchievementTemplate : Template<AchievementWidget>
{
    protected override Node Build(AchievementWidget widget) => widget.Build();
}

sealed class LeagueUpAchievementTemplate : Template<LeagueUpAchievementWidget>
{
    protected override Node Build(LeagueUpAchievementWidget widget) => widget.Build();
}
