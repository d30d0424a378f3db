using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Albums;

/// <summary>How many of all cards are there.</summary>
public class AlbumProgressBarWidget : UiComponent
{
    [Wired] internal Slider m_slider = null!;
    [Wired] internal Glyphora m_progressTextSource = null!;
    [Wired] internal Node m_cardsRoot = null!;

    /// <summary>Where cards fly to.</summary>
    public Node CardsRoot => m_cardsRoot;

    public Node Build(UiRect rect) => Build(rect, "reward-pack", "album.cards", Kit.Plum);

    public virtual void SetProgress(int current, int total)
    {
        m_progressTextSource.SetText($"{current}/{total}");
        m_slider.Value = total > 0 ? Math.Clamp((float)current / total, 0, 1) : 0;
    }

    public void PlayIncreaseCounterAnimation(int current, int total)
    {
        Tweens.Kill(this);
        var before = m_slider.Value;
        SetProgress(current, total);
        (var after, m_slider.Value) = (m_slider.Value, before);
        new Sequence(this).Append(m_slider.ValueTo(after, Kit.ArriveTime)).Join(m_cardsRoot.Swell(current >= total ? 1.4f : 1.2f));
    }

    protected Node Build(UiRect rect, string picture, string title, Color color) => new("Bar", rect: rect)
    {
        this,
        (m_cardsRoot = Kit.Icon(picture, UiRect.Box(100, 100, 50, 0, Anchor.Left, Anchor.Center), Color.White)),
        Kit.Text(title, 34, FontWeight.Bold, rect: UiRect.Row(50, -6, left: 126), alignment: HorizontalAlignment.Left),
        Kit.Text("", 34, out m_progressTextSource, FontWeight.Bold, Kit.SoftInk, UiRect.Row(50, -6, left: 126), HorizontalAlignment.Right),
        Kit.Progress(UiRect.Row(26, 16, 0, left: 126), out m_slider, color),
    };

    protected override void OnDestroyed() => Tweens.Kill(this);
}

/// <summary>The stars of duplicates. When they are enough, a button takes the place of their bar.</summary>
public sealed class AlbumWildCardProgressWidget : AlbumProgressBarWidget
{
    [Wired] internal UIButtonWidget m_collectButtonWidget = null!;

    /// <summary>False where it is only looked at.</summary>
    internal bool m_offersChoice = true;

    public Node BuildWithButton(UiRect rect)
    {
        var root = Build(rect, "star-token", "album.wild_card", Kit.Gold);
        var label = Kit.ButtonText("album.use_wild_card", size: 40);
        root.Add(Kit.SecondButton(UiRect.Fill(120, 10, -4, 2), out _, label).With(out m_collectButtonWidget));
        m_collectButtonWidget.Node.ActiveSelf = false;
        return root;
    }

    public override void SetProgress(int current, int total)
    {
        base.SetProgress(current, total);
        m_collectButtonWidget.Node.ActiveSelf = m_offersChoice && total > 0 && current >= total;
    }
}
