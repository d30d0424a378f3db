/*
 * Shows the streak number on a coloured badge and lets a kind word drop into it. Each change of
 * the number goes through Settle first, so tweens still running under this view jump to their end
 * before new ones begin. SetStreak writes the state at once, while the two animated ways share
 * Change, which fades the colour and swaps the number after a delay. Colour and words both come
 * from the tier that GetTier finds in the settings.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>How a streak looks, and what is said to it, from a length on.</summary>
public sealed record SolitaireStreakColorParameter(int MaxStreak, Color Color, params string[] ComplimentLocalizationKeys);

public sealed record SolitaireStreakViewSettings(params SolitaireStreakColorParameter[] StreakColorParameters);

/// <summary>The streak on its badge, and a kind word when it grows.</summary>
public sealed class SolitaireStreakCounterView : UiComponent
{
    const float ColorTime = 0.2f, FallTime = 0.2f, ComplimentHeight = 90;

    [Wired] internal SolitaireStreakViewSettings m_viewSettings = null!;
    [Wired] internal Glyphora m_counterSource = null!, m_infoPopupTextSource = null!;
    [Wired] internal Node m_animRoot = null!;
    [Wired] internal Graphic m_counterBgSource = null!;
    [Wired] internal CanvasGroup m_infoPopupCanvasGroup = null!;

    /// <summary>Without a streak.</summary>
    internal Color m_idleColor = Kit.SoftInk;

    /// <summary>The number grows when the kind word has fallen into it.</summary>
    internal float m_changeCounterDelay = 1;

    /// <summary>
    /// Shorter than the other delay, since no kind word has to land first.
    /// </summary>
    internal float m_resetChangeCounterDelay = 0.083f;

    string m_lastGeneratedCompliment = "";

    public void SetStreak(int streak)
    {
        // A number still waiting in a running sequence would otherwise overwrite this one later.
        Settle();
        m_counterSource.SetText($"{streak}");
        m_counterBgSource.Color = GetColorByStreak(streak);
    }

    public void PlayIncreaseCounterAnimation(int streak)
    {
        // Comes first because it settles the old tweens: finishing an earlier kind word sets its
        // alpha to 0, which would hide the new one if that were shown already.
        PlaySetStreakAnimation(streak);
        m_infoPopupTextSource.Color = GetColorByStreak(streak);
        m_infoPopupTextSource.SetText(Terms.Translate(GetComplimentByStreak(streak)));
        var compliment = m_infoPopupCanvasGroup.Node;
        (m_infoPopupCanvasGroup.Alpha, compliment.Rect!.AnchoredPosition) = (1, new(0, ComplimentHeight));
        // With a delay of 1 and a fall of 0.2 the word starts to drop at 0.8 and arrives just as
        // the number changes.
        new Sequence(this)
            .Append(compliment.DOScale(Kit.PopIn(), reset: true))
            .Insert(m_changeCounterDelay - FallTime, compliment.Rect.MoveYTo(0, FallTime).SetEase(TweenEase.InQuad))
            .Join(compliment.ScaleTo(0.3f, FallTime).SetEase(TweenEase.InQuad))
            .Join(m_infoPopupCanvasGroup.FadeTo(0, FallTime).SetEase(TweenEase.InQuad));
    }

    public void PlaySetStreakAnimation(int streak) => Change(streak, m_changeCounterDelay).Insert(0, m_animRoot.Bounce());

    public void PlayResetCounterAnimation(int streak) => Change(streak, m_resetChangeCounterDelay).Insert(0, m_animRoot.PunchPosition(new(14, 0, 0), 0.35f));

    public Color GetColorByStreak(int streak) => GetTier(streak)?.Color ?? m_idleColor;

    /// <summary>A term. Those of the first tier come in turn; later ones by chance, but none twice in a row.</summary>
    public string GetComplimentByStreak(int streak)
    {
        var first = m_viewSettings.StreakColorParameters[0];
        var keys = (GetTier(streak) ?? first).ComplimentLocalizationKeys;
        // Compares the arrays themselves, not their words. With three keys, streaks 1, 2 and 3
        // give the first, second and third; the streak must be at least 1 here.
        if (keys == first.ComplimentLocalizationKeys) return keys[(streak - 1) % keys.Length];
        // A lone key is kept even if it was the last one said, so that there is something to draw
        // from.
        var others = keys.Length > 1 ? Array.FindAll(keys, key => key != m_lastGeneratedCompliment) : keys;
        return m_lastGeneratedCompliment = others.Random();
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    /// <summary>
    /// MaxStreak works as the length from which a tier holds, and the tiers must stand in rising
    /// order. With tiers at 1 and 4, a streak of 3 gets the first, 4 and more the second, and 0
    /// none, hence the idle colour.
    /// </summary>
    SolitaireStreakColorParameter? GetTier(int streak) => m_viewSettings.StreakColorParameters.LastOrDefault(tier => tier.MaxStreak <= streak);

    Sequence Change(int streak, float delay)
    {
        Settle();
        return new Sequence(this).Append(m_counterBgSource.ColorTo(GetColorByStreak(streak), ColorTime)).Insert(delay, () => m_counterSource.SetText($"{streak}"));
    }

    void Settle() => Tweens.Kill(this, complete: true);
}
