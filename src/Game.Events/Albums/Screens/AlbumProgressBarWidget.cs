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
    [Wired] internal CanvasGroup m_count = null!;

    /// <summary>Where cards fly to.</summary>
    public Node CardsRoot => m_cardsRoot;

    public Node Build(UiRect rect) => Build(rect, "reward-pack", "album.cards", Kit.Plum);

    public virtual void SetProgress(int current, int total) => ShowCount(current, total);

    void ShowCount(int current, int total)
    {
        m_progressTextSource.SetText($"{current}/{total}");
        m_slider.Value = total > 0 ? Math.Clamp((float)current / total, 0, 1) : 0;
    }

    public void PlayIncreaseCounterAnimation(int current, int total)
    {
        Tweens.Kill(this);
        var before = m_slider.Value;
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

/// <summary>The stars of duplicates. When they are enough, their bar makes way for a button, or for the news where none can be used.</summary>
public sealed class AlbumWildCardProgressWidget : AlbumProgressBarWidget
{
    [Wired] internal UIButtonWidget m_collectButtonWidget = null!;
    [Wired] internal Node m_readyText = null!;

    /// <summary>False where it is only looked at.</summary>
    internal bool m_offersChoice = true;

    Node Ready => m_offersChoice ? m_collectButtonWidget.Node : m_readyText;

    public Node BuildWithButton(UiRect rect)
    {
        var root = Build(rect, "star-token", "album.wild_card", Kit.Gold);
        root.Add(Kit.SecondButton(UiRect.Fill(120, 10, -4, 2), out _, Kit.ButtonText("album.use_wild_card", size: 40)).With(out m_collectButtonWidget));
        root.Add(m_readyText = Kit.Text("album.wild_card_ready", 40, FontWeight.Bold, Kit.GoldEdge, UiRect.Fill(left: 126), HorizontalAlignment.Left).OneLine());
        m_collectButtonWidget.Node.ActiveSelf = m_readyText.ActiveSelf = false;
        return root;
    }

    public override void SetProgress(int current, int total)
    {
        base.SetProgress(current, total);
        Ready.ActiveSelf = total > 0 && current >= total;
        m_count.Alpha = Ready.ActiveSelf ? 0 : 1;
    }

    /// <summary>The last star that was lacking has come.</summary>
    public Tween PlayReadyAnimation() => new Sequence().Append(m_count.FadeTo(0, 0.15f)).Append(Ready.PopIn()).Join(m_cardsRoot.Swell(1.4f)).SetId(this);
}
