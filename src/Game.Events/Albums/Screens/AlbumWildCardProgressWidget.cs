using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Albums;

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
        root.Add(m_readyText = Kit.Text("album.wild_card_ready", 40, FontWeight.Bold, Kit.GoldInk, UiRect.Fill(left: 126), HorizontalAlignment.Left).OneLine());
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
