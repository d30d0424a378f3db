/*
 * Builds and drives a bar that shows a count out of a total, both as text and as the fill of a
 * slider. One of the Build calls makes the nodes and sets the fields, so it has to come before any
 * progress is shown. SetProgress jumps to the new count, while PlayIncreaseCounterAnimation lets
 * the fill travel there; both get their values from ShowCount.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Albums;

/// <summary>How many of all cards are there.</summary>
public class AlbumProgressBarWidget : UiComponent
{
    [Wired] internal Slider m_slider = null!;
    [Wired] internal Glyphora m_progressTextSource = null!;
    [Wired] internal Node m_cardsRoot = null!;
    [Wired] internal CanvasGroup m_count = null!;

    /// <summary>Where cards fly to.</summary>
    public Node CardsRoot => m_cardsRoot;

    public Node Build(UiRect rect) => Build(rect, "reward-pack", "album.cards", Kit.Plum);

    public virtual void SetProgress(int current, int total) => ShowCount(current, total);

    void ShowCount(int current, int total)
    {
        m_progressTextSource.SetText($"{current}/{total}");
        // The cast keeps the fraction, and the clamp holds 7 of 5 at a full bar. A total of zero
        // or less gives an empty bar, where 0 / 0 would give NaN.
        m_slider.Value = total > 0 ? Math.Clamp((float)current / total, 0, 1) : 0;
    }

    public void PlayIncreaseCounterAnimation(int current, int total)
    {
        Tweens.Kill(this);
        var before = m_slider.Value;
        // Sets the final text and fill, and the next step puts only the old fill back. From 2 to 3
        // of 4, the text reads 3/4 at once while the slider moves from 0.5 to 0.75.
        ShowCount(current, total);
        (var after, m_slider.Value) = (m_slider.Value, before);
        new Sequence(this).Append(m_slider.ValueTo(after, Kit.ArriveTime)).Join(m_cardsRoot.Swell(current >= total ? 1.4f : 1.2f));
    }

    protected Node Build(UiRect rect, string picture, string title, Color color) => new("Bar", rect: rect)
    {
        this,
        (m_cardsRoot = Kit.Icon(picture, UiRect.Box(100, 100, 50, 0, Anchor.Left, Anchor.Center), Color.White)),
        new Node("Count", rect: UiRect.Fill(left: 126))
        {
            (m_count = new CanvasGroup()),
            Kit.Text(title, 34, FontWeight.Bold, rect: UiRect.Row(50, -6), alignment: HorizontalAlignment.Left),
            Kit.Text("", 34, out m_progressTextSource, FontWeight.Bold, Kit.SoftInk, UiRect.Row(50, -6), HorizontalAlignment.Right),
            Kit.Progress(UiRect.Row(26, 16, 0), out m_slider, color),
        },
    };

    protected override void OnDestroyed() => Tweens.Kill(this);
}
