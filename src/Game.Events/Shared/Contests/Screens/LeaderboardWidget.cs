using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Shared;

/// <summary>One line of a list of places.</summary>
public sealed record LeaderboardEntry(string Username, int Points, bool IsPlayer = false);

/// <summary>
/// A list of places, in which the player's row never scrolls out of sight. A player who has climbed since the last look first sees how it
/// stood then: their row is lifted out, the list scrolls, and the row drops into its new place.
/// </summary>
public abstract class LeaderboardWidget : UIWidget
{
    public const float RowHeight = 124;

    protected const float Margin = 24;

    /// <summary>How many rows below the player's blink when they get their new numbers.</summary>
    const int SplashItemsCount = 5;

    const float LiftDistance = 60, LiftScale = 1.05f, MoveTime = 0.25f, WaveDelay = 0.05f, ShortestScroll = 0.1f, LongestScroll = 0.8f;

    [Wired] internal ScrollRect m_scrollView = null!;
    [Wired] internal ElementViewportClamp m_clamp = null!;

    /// <summary>Holds the player's row while it is in the air.</summary>
    [Wired] internal Node m_animationContainer = null!;

    internal float m_startAnimationDelay = 0.35f;

    readonly List<LeaderboardItemWidget> m_rows = [];
    CancellationTokenSource? m_climb;
    Action? m_startClimb;

    [Inject] Container Container { get; set; } = null!;
    [Inject] IRaycastBlockerService Blocker { get; set; } = null!;

    /// <summary>As they stand on the screen.</summary>
    public IReadOnlyList<LeaderboardItemWidget> Rows => m_rows;

    /// <summary>Something lies over the list. A player who has climbed does so before their own eyes, as soon as it is gone.</summary>
    public bool IsCovered
    {
        get;
        set
        {
            field = value;
            TryClimb();
        }
    }

    protected UiRect Content => m_scrollView.Content!;
    protected abstract ITemplate<LeaderboardItemWidget> ItemTemplate { get; }

    /// <summary>How far below the top of its parent the row of a place hangs.</summary>
    protected abstract float GetOffset(int place);

    protected virtual Node GetParent(int place) => Content.Node;

    /// <summary>The player's row has come to rest in a better place.</summary>
    protected abstract void Celebrate(LeaderboardItemWidget row, int from, int to);

    /// <param name="standings">The best first.</param>
    /// <param name="shownPlace">The player's when they last looked, like the points.</param>
    protected void Show(List<LeaderboardEntry> standings, int shownPlace, int shownPoints)
    {
        Clear();
        var place = standings.FindIndex(entry => entry.IsPlayer) + 1;
        var from = Math.Clamp(shownPlace, place, standings.Count);
        var shown = standings.FindAll(entry => !entry.IsPlayer);
        shown.Insert(from - 1, from > place ? standings[place - 1] with { Points = shownPoints } : standings[place - 1]);

        foreach (var entry in shown)
        {
            var row = Container.Instantiate(ItemTemplate, GetParent(m_rows.Count + 1));
            m_rows.Add(row);
            row.Rect.AnchoredPosition = new(0, -GetOffset(m_rows.Count));
            row.Show(entry, m_rows.Count);
        }
        Content.SizeDelta = new(0, GetOffset(m_rows.Count) + RowHeight);
        Content.AnchoredPosition = new(0, GetScrollTo(from));

        if (from == place) Stick(place);
        else m_startClimb = () => Blocker.BlockDuring(Climb(standings, from, place, (m_climb = new()).Token)).Forget();
        TryClimb();
    }

    protected override void InternalDeinitialization()
    {
        m_startClimb = null;
        m_climb?.Cancel();
        Tweens.Kill(this);
    }

    void TryClimb()
    {
        if (IsCovered || m_startClimb is not { } start) return;
        m_startClimb = null;
        start();
    }

    void Clear()
    {
        InternalDeinitialization();
        m_clamp.DisableClamping();
        foreach (var row in m_rows) row.Node.Destroy();
        // The player's own may be in the air.
        foreach (var lifted in m_animationContainer.Children.ToArray()) lifted.Destroy();
        m_rows.Clear();
    }

    async Task Climb(List<LeaderboardEntry> standings, int from, int to, CancellationToken token)
    {
        await Wait.Seconds(m_startAnimationDelay, token);
        var player = m_rows[from - 1];
        player.Node.SetParent(m_animationContainer, keepWorldPlacement: true);
        m_rows.Remove(player);
        await Arrange()
            .Join(player.Node.ScaleTo(LiftScale, MoveTime))
            .Join(player.Rect.MoveYTo(player.Rect.AnchoredPosition.Y + LiftDistance, MoveTime))
            .Append(Content.MoveYTo(GetScrollTo(to), float.Lerp(ShortestScroll, LongestScroll, (from - to) / (float)standings.Count)).SetEase(TweenEase.InOutSine))
            .WaitAsync(token);

        token.ThrowIfCancellationRequested();
        m_rows.Insert(to - 1, player);
        await Arrange().Join(player.Node.ScaleTo(1, MoveTime).SetEase(TweenEase.InBack)).WaitAsync(token);

        token.ThrowIfCancellationRequested();
        player.Show(standings[to - 1], to);
        Stick(to);
        Celebrate(player, from, to);
        for (var below = 1; to + below <= m_rows.Count; below++)
        {
            var (row, entry, place) = (m_rows[to + below - 1], standings[to + below - 1], to + below);
            if (below > SplashItemsCount) row.Show(entry, place);
            else row.Blink(WaveDelay * below, () => row.Show(entry, place));
        }
    }

    /// <summary>Moves each row to the place that it has in the list.</summary>
    Sequence Arrange()
    {
        var sequence = new Sequence(this);
        foreach (var (index, row) in m_rows.Index())
        {
            if (row.Node.Parent != GetParent(index + 1)) row.Node.SetParent(GetParent(index + 1), keepWorldPlacement: true);
            sequence.Join(row.Rect.MoveTo(new(0, -GetOffset(index + 1)), MoveTime).SetEase(TweenEase.OutCubic));
        }
        return sequence;
    }

    void Stick(int place)
    {
        if (GetParent(place) == Content.Node) m_clamp.EnableClamping(m_rows[place - 1].Rect);
    }

    /// <summary>The list comes to rest below whole rows.</summary>
    float GetScrollTo(int place)
    {
        var view = m_scrollView.Viewport.Height;
        var (middle, end) = (GetOffset(place) + (RowHeight - view) / 2, Math.Max(Content.Height - view, 0));
        return Math.Min(end, Enumerable.Range(1, m_rows.Count).Select(GetOffset).MinBy(offset => MathF.Abs(offset - middle)));
    }

    /// <param name="head">Stands still above the list, as high as <paramref name="headHeight"/>.</param>
    internal Node Build(UiRect rect, float headHeight = 0, params IEnumerable<Node> head)
    {
        var content = new Node("Content", rect: UiRect.Row(0));
        m_scrollView = new() { Content = content.Rect, IsHorizontal = false, Movement = ScrollMovement.Clamped };
        m_clamp = new() { m_scrollArea = m_scrollView };
        var card = Kit.Card(rect, new Node("Board", rect: UiRect.Fill(Margin, Margin, Margin, Margin))
        {
            new Node("List", rect: UiRect.Fill(top: headHeight)) { new TouchArea(), new RectMask(), m_scrollView, m_clamp, content },
            head,
            (m_animationContainer = new("Air", rect: UiRect.Fill())),
        });
        card.Add(this);
        return card;
    }
}
