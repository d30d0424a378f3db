/*
 * Draws one row of a leaderboard and remembers the entry and place it last showed. Build creates
 * the nodes and fills the wired members, and Show then writes an entry into them. Show may run
 * again on the same row, as LeaderboardWidget does after a climb and Rename does after a new name.
 * Animations are tied to the row, so that destroying it stops them.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Shared;

/// <summary>A place, a name and its points. The player's own row is a button that changes the name.</summary>
public abstract class LeaderboardItemWidget : UiComponent
{
    /// <summary>
    /// Indexed by place - 1, so places must start at 1. The length also decides who gets a medal:
    /// place 3 takes the last colour, place 4 gets none.
    /// </summary>
    static readonly Color[] s_medals = [Kit.Gold, Color.Hex("97A3B4"), Color.Hex("D98A5B")];

    [Wired] internal Glyphora m_placeText = null!, m_usernameText = null!, m_pointsText = null!;
    [Wired] internal Shape m_backImage = null!, m_medal = null!;
    [Wired] internal Button m_changeUsernameButton = null!;
    [Wired] internal Node m_youRoot = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal ParticleSystem m_sparks = null!;

    /// <summary>
    /// Without it the name panel opens with an empty field, and a new name changes only this row.
    /// </summary>
    [Inject(Optional = true)] IContestantName? Contestant { get; set; }
    [Inject] TournamentBotsConfig Names { get; set; } = null!;
    [Inject] UIManager UIManager { get; set; } = null!;

    public LeaderboardEntry Entry { get; private set; } = new("", 0);
    public int Place { get; private set; }

    public virtual void Show(LeaderboardEntry entry, int place)
    {
        (Entry, Place) = (entry, place);
        // Translate swaps a listed name for the one on the same line of the current language's
        // list and returns an unlisted one unchanged. The player's own name bypasses it, since a
        // name that happens to be on another language's list would be replaced.
        var name = entry.IsPlayer ? entry.Username : Names.Translate(entry.Username);
        m_usernameText.SetText(string.IsNullOrEmpty(name) ? Terms.Translate("Player") : name);
        m_pointsText.SetText(FormatPoints(entry.Points));
        m_placeText.SetText($"{place}");

        var hasMedal = place <= s_medals.Length;
        (m_medal.Color, m_placeText.Color) = hasMedal ? (s_medals[place - 1], Kit.Ink) : (Color.Clear, Kit.SoftInk);
        // The player's colour wins over the stripes, which follow the place: 1 and 3 are filled, 2
        // is clear. A row that moves keeps its old stripe until Show runs with its new place.
        m_backImage.Color = entry.IsPlayer ? Kit.Sky : place % 2 == 1 ? Kit.Paper : Color.Clear;
        (m_youRoot.ActiveSelf, m_usernameText.Padding) = (entry.IsPlayer, new(0, 0, entry.IsPlayer ? 136 : 0, 0));
    }

    /// <summary>Changes while it is not seen.</summary>
    public void Blink(float delay, Action change) =>
        new Sequence(this).AppendPause(delay).Append(m_canvasGroup.FadeTo(0, 0.1f)).Append(change).Append(m_canvasGroup.FadeTo(1, 0.15f));

    public void Bounce(bool withSparks)
    {
        // The id ties this tween to the row, so that Tweens.Kill in OnDestroyed finds it.
        Node.PunchScale(new(withSparks ? 0.05f : 0.025f), 0.4f, vibrato: 4).SetId(this);
        if (withSparks) m_sparks.Play();
    }

    /// <summary>For the first place: as large as the screen allows, and back.</summary>
    public void Triumph() => new Sequence(this)
        .Append(Node.ScaleTo(1.1f, 0.25f).SetEase(TweenEase.OutCubic))
        .Append(() => m_sparks.Play())
        .Append(Node.ScaleTo(1, 0.35f).SetEase(TweenEase.InOutSine));

    protected virtual string FormatPoints(int points) => $"{points}";

    /// <summary>
    /// The current name is read at the click, not when the row was built, so a second rename starts
    /// from the first one's result.
    /// </summary>
    protected override void OnAwake() => m_changeUsernameButton.Clicked += () =>
        UIManager.ShowPanel<ChangeUsernamePanel>(new ChangeUsernamePanelData(Contestant?.Current ?? "", Rename));

    protected override void OnDestroyed() => Tweens.Kill(this);

    void Rename(string name)
    {
        // The name is stored before the row is touched, so it is kept even if the row is gone.
        Contestant?.SetUsername(name);
        // LeaderboardWidget destroys its rows whenever it shows new standings, which can happen
        // while the name panel is open. Only the name changes here; points and place stay as last
        // shown.
        if (!IsDestroyed) Show(Entry with { Username = name }, Place);
    }

    /// <param name="token">What the points are counted in.</param>
    internal Node Build(string token, params IEnumerable<Node> parts) => new("Row", rect: UiRect.Row(LeaderboardWidget.RowHeight))
    {
        this, (m_canvasGroup = new CanvasGroup()),
        new Node("Ground", rect: UiRect.Fill(bottom: 4, top: 4)) { (m_backImage = new Shape { Corners = 32, RaycastTarget = false }) },
        new Node("Place", rect: UiRect.Box(76, 76, 24, anchor: Anchor.Left))
        {
            (m_medal = new Shape { Corners = Corners.Round, RaycastTarget = false }), Kit.Text("", 38, out m_placeText, FontWeight.ExtraBold),
        },
        Kit.Text("", 40, out m_usernameText, FontWeight.SemiBold, rect: UiRect.Fill(left: 128, right: 330),
            alignment: HorizontalAlignment.Left).OneLine(),
        Kit.Text("", 40, out m_pointsText, FontWeight.Bold, rect: UiRect.Box(130, 60, -92, anchor: Anchor.Right), alignment: HorizontalAlignment.Right).OneLine(),
        ContestKit.Picture(token, UiRect.Box(56, 56, -26, anchor: Anchor.Right)),
        parts,
        (m_youRoot = new Node("You", active: false, rect: UiRect.Fill())
        {
            new TouchArea(), (m_changeUsernameButton = new Button { Transition = ControlTransition.None }),
            Kit.Box(UiRect.Box(130, 56, -326, anchor: Anchor.Right), Kit.Teal, Corners.Round,
                Kit.Text("contest.you", 32, FontWeight.Bold, Color.White, UiRect.Fill(left: 12, right: 52)).OneLine(),
                Kit.Icon("quill", UiRect.Box(34, 34, -16, anchor: Anchor.Right), Color.White)),
        }.Lit(32)),
        RewardTemplates.Sparks(out m_sparks, reach: 0.7f),
    };
}
