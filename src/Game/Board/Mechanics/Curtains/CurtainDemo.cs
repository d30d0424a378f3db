/*
 * Plays a short scene in which a traveller flies from an open word to a covered one and the
 * curtain there fades. The constructor builds the nodes from the caller's traveller and curtain,
 * and Play returns the whole course as one sequence with the caller's earning animation inside.
 * Both go through Reset, so the scene can be played again after it has ended.
 */
using System.Numerics;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Board;

/// <summary>Two words, of which the first sends something over that opens the curtain of the second.</summary>
sealed class CurtainDemo
{
    public const float CurtainWidth = 300, CurtainHeight = 170;
    const float WordX = 190;

    readonly DemoWord m_covered = new("SEA", 7, 12, 3);
    readonly CanvasGroup m_curtain = new(), m_traveller = new();
    /// <summary>
    /// Measured from the middle of the scene, not of the first word: a start of (0, 20) becomes
    /// (-190, 20).
    /// </summary>
    readonly Vector2 m_start;

    /// <param name="start">Where on the first word the traveller sets out.</param>
    public CurtainDemo(Node traveller, Vector2 start, params IEnumerable<Node> curtain)
    {
        (Open.Node.Rect!.AnchoredPosition, m_covered.Node.Rect!.AnchoredPosition, m_start) = (new(-WordX, 0), new(WordX, 0), start - new Vector2(WordX, 0));
        traveller.Add(m_traveller);
        Node = new("Words", rect: UiRect.Box(100, DemoWord.Height + 70))
        {
            Open.Node, m_covered.Node, new Node("Curtain", rect: UiRect.Box(CurtainWidth, CurtainHeight, WordX)) { m_curtain, curtain }, traveller,
            new MayCover("A word is covered, and something flies to it."),
        };
        Reset();
    }

    public DemoWord Open { get; } = new("KEY", 9, 12, 21);
    public Node Node { get; }

    /// <param name="earning">What sends the traveller on its way.</param>
    public Sequence Play(Sequence earning)
    {
        // Done at once and not as a step, so the covered word is already seen during the first
        // pause.
        Reset();
        // Besides the earning it takes 0.4 + 0.5 + 0.3 + 0.35 + 1.4 = 2.95 s, and the last pause
        // leaves the uncovered word in view.
        return new Sequence().AppendPause(0.4f)
            .Append(earning)
            .Append(m_traveller.Node.Rect!.MoveTo(new(WordX, 0), 0.5f).SetEase(TweenEase.InOutQuad))
            .AppendPause(0.3f)
            .Append(m_curtain.FadeTo(0, 0.35f)).Join(m_traveller.FadeTo(0, 0.35f)).Join(m_curtain.Node.ScaleTo(1.12f, 0.35f))
            .AppendPause(1.4f);
    }

    void Reset()
    {
        Open.Reset();
        m_covered.Reset();
        (m_curtain.Alpha, m_curtain.Node.LocalScale, m_traveller.Alpha, m_traveller.Node.Rect!.AnchoredPosition) = (1, Vector3.One, 1, m_start);
    }
}
