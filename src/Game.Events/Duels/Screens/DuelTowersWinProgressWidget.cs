using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Events.Duels;

/// <summary>One side of a result. It stands on a column, and the winner's grows higher.</summary>
public abstract class DuelTowersWinProgressWidget : UiComponent
{
    const float Width = 390, StartHeight = 190, LossHeight = 240, WinHeight = 430;

    [Wired] internal Glyphora m_scoreText = null!, m_nameText = null!;
    [Wired] internal Shape m_column = null!;
    [Wired] internal Node m_winLabel = null!;
    [Wired] internal ParticleSystem m_winParticles = null!;
    internal float m_startAnimationDelay = 0.55f, m_scoreAnimationDuration = 0.45f;

    public bool IsWinner { get; private set; }

    public Node Build(float x) => new("Column", rect: UiRect.Box(Width, StartHeight, x, 0, Anchor.Bottom))
    {
        this,
        (m_column = new Shape { Color = Kit.Teal, Corners = new(36, 36, 0, 0), RaycastTarget = false }),
        Kit.Text("", 84, out m_scoreText, FontWeight.ExtraBold, Color.White, UiRect.Row(110, -18)),
        Kit.Text("", 34, out m_nameText, FontWeight.SemiBold, Color.White, UiRect.Row(48, -124, left: 24, right: 24)).OneLine(),
        Parts(),
        Portrait(UiRect.Box(240, 240, 0, 256, Anchor.Top)),
        (m_winLabel = DuelKit.WinLabel(UiRect.Box(260, 68, 0, 308, Anchor.Top, Anchor.Center))),
        new Node("Cheer", rect: UiRect.Box(0, 0, 0, 140, Anchor.Top)) { RewardTemplates.Sparks(out m_winParticles, reach: 0.6f) },
    };

    public virtual void Initialize(int score, bool isWinner)
    {
        IsWinner = isWinner;
        m_scoreText.SetText($"{score}");
    }

    public Sequence PlayResultAnimation()
    {
        var sequence = new Sequence().AppendPause(m_startAnimationDelay)
            .Append(Rect.SizeTo(new(Width, IsWinner ? WinHeight : LossHeight), m_scoreAnimationDuration).SetEase(TweenEase.OutCubic));
        return IsWinner ? sequence.Join(m_winLabel.DOScale(Kit.PopIn())).Append(() => m_winParticles.Play()) : sequence;
    }

    protected virtual IEnumerable<Node> Parts() => [];

    protected abstract Node Portrait(UiRect rect);
}
