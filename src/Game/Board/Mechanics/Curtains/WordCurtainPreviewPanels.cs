/*
 * Builds the animated previews that explain how each kind of curtain opens. Each template supplies
 * the object that travels, the look of the curtain and the steps that earn the journey;
 * CurtainDemo lays out the two words and plays the shared remainder. The panels get a delegate
 * that resets the scene and returns a new sequence, so a demonstration can be run again.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Board;

public abstract class BaseWordCurtainPreviewPanel : MechanicPreviewPanel
{
    /// <summary>
    /// Shared by the panels of both kinds; what tells them apart is the list of known types inside
    /// the stored data.
    /// </summary>
    [Inject] readonly WordCurtainStorageModel m_storageModel = null!;

    protected BaseWordCurtainPreviewPanel() => m_startAnimationDelay = 0.25f;

    protected override IMechanicPreviewStorageModel StorageModel => m_storageModel;
}

public sealed class WordCrystalCurtainPreviewPanel : BaseWordCurtainPreviewPanel;

public sealed class WordNumericCurtainPreviewPanel : BaseWordCurtainPreviewPanel;

sealed class WordCrystalCurtainPreviewPanelTemplate : Template<WordCrystalCurtainPreviewPanel>
{
    protected override Node Build(WordCrystalCurtainPreviewPanel panel)
    {
        var frame = CurtainLooks.Border(UiRect.Fill(-8, 0, -8), corner: 28, width: 5, out _, out var frameGroup);
        var key = Kit.Box(UiRect.Box(72, 72), Kit.Plum, Corners.Round, Kit.Icon("diamond", UiRect.Fill(2, 2, 2, 2), Kit.Gold));
        var demo = new CurtainDemo(key, start: new(0, DemoWord.Height / 2 + 20), CurtainLooks.Plate(), Kit.Icon("diamond", UiRect.Box(68, 68), CurtainLooks.Hollow));
        demo.Open.Node.Add(frame);
        panel.m_demonstration = () =>
        {
            // CurtainDemo does not know this frame and cannot reset it, so its alpha is restored
            // before each run.
            frameGroup.Alpha = 1;
            return demo.Play(new Sequence().Append(demo.Open.Solve(0)).Append(demo.Open.Solve(1)).Append(demo.Open.Solve(2)).Append(frameGroup.FadeTo(0, 0.1f)));
        };
        return MechanicPreviews.Build(panel, demo.Node, "play.crystal_curtain_note");
    }
}

sealed class WordNumericCurtainPreviewPanelTemplate : Template<WordNumericCurtainPreviewPanel>
{
    const int Stripes = 5;

    protected override Node Build(WordNumericCurtainPreviewPanel panel)
    {
        // Five stripes of 60 fill the width of 300. Their centres lie at (i - 2) * 60, from -120
        // to 120, so the outer edges meet the curtain's at -150 and 150; an even number of stripes
        // would sit off centre.
        const float Width = CurtainDemo.CurtainWidth / Stripes;
        var copy = Number(Kit.Gold);
        var demo = new CurtainDemo(copy, start: new(0, DemoWord.NumberY),
        [
            .. Enumerable.Range(0, Stripes).Select(static i => CurtainLooks.Stripe(UiRect.Box(Width, CurtainDemo.CurtainHeight, (i - Stripes / 2) * Width), i)),
            CurtainLooks.Rod(),
            Number(Kit.CardColor),
        ]);
        // Hides the copy until its letter is solved, also before the first run.
        copy.LocalScale = Vector3.Zero;
        panel.m_demonstration = () =>
        {
            // The last run left the copy at full size, and the demo's own reset restores its place
            // and alpha but not its scale.
            copy.LocalScale = Vector3.Zero;
            // Letter 1 is the E of KEY, whose number 12 is the one shown on the curtain and on the
            // copy.
            return demo.Play(new Sequence().Append(demo.Open.Solve(1)).Append(copy.ScaleTo(1, 0.2f).SetEase(TweenEase.OutBack)));
        };
        return MechanicPreviews.Build(panel, demo.Node, "play.numeric_curtain_note");

        static Node Number(Color color) => Kit.Box(UiRect.Box(80, 80), color, Corners.Round, Kit.Text("12", 42, FontWeight.Bold));
    }
}

/// <summary>Two words, of which the first sends something over that opens the curtain of the second.</summary>
sealed class CurtainDemo
{
    public const float CurtainWidth = 300, CurtainHeight = 170;
    const float WordX = 190;

    /// <summary>
    /// The middle letter is E with number 12 in both words, which is what the numeric preview
    /// relies on; change the two words together.
    /// </summary>
    readonly DemoWord m_covered = new("SEA", 7, 12, 3);
    readonly CanvasGroup m_curtain = new(), m_traveller = new();
    /// <summary>
    /// Measured from the middle of the whole scene, while the constructor takes it from the middle
    /// of the first word: a start of (0, y) becomes (-190, y).
    /// </summary>
    readonly Vector2 m_start;

    /// <param name="start">Where on the first word the traveller sets out.</param>
    public CurtainDemo(Node traveller, Vector2 start, params IEnumerable<Node> curtain)
    {
        (Open.Node.Rect!.AnchoredPosition, m_covered.Node.Rect!.AnchoredPosition, m_start) = (new(-WordX, 0), new(WordX, 0), start - new Vector2(WordX, 0));
        // The group sits on the traveller's own node, so fading it fades all that the caller put
        // inside.
        traveller.Add(m_traveller);
        Node = new("Words", rect: UiRect.Box(100, DemoWord.Height + 70))
        {
            Open.Node, m_covered.Node, new Node("Curtain", rect: UiRect.Box(CurtainWidth, CurtainHeight, WordX)) { m_curtain, curtain }, traveller,
        };
        Reset();
    }

    /// <summary>
    /// Open to callers because they solve its letters in their earning steps and may hang
    /// decoration on its node.
    /// </summary>
    public DemoWord Open { get; } = new("KEY", 9, 12, 21);
    public Node Node { get; }

    /// <param name="earning">What sends the traveller on its way.</param>
    public Sequence Play(Sequence earning)
    {
        Reset();
        // The joined fades and the scaling share one step of 0.35, so a run lasts 0.4 + 0.5 + 0.3
        // + 0.35 + 1.4 = 2.95 besides the earning. The flight ends at (190, 0), the middle of the
        // curtain.
        return new Sequence().AppendPause(0.4f)
            .Append(earning)
            .Append(m_traveller.Node.Rect!.MoveTo(new(WordX, 0), 0.5f).SetEase(TweenEase.InOutQuad))
            .AppendPause(0.3f)
            .Append(m_curtain.FadeTo(0, 0.35f)).Join(m_traveller.FadeTo(0, 0.35f)).Join(m_curtain.Node.ScaleTo(1.12f, 0.35f))
            .AppendPause(1.4f);
    }

    /// <summary>
    /// Whatever Play changes must be put back here, or a second run would begin with the curtain
    /// faded and enlarged. Nodes animated by the caller are the caller's to reset.
    /// </summary>
    void Reset()
    {
        Open.Reset();
        m_covered.Reset();
        (m_curtain.Alpha, m_curtain.Node.LocalScale, m_traveller.Alpha, m_traveller.Node.Rect!.AnchoredPosition) = (1, Vector3.One, 1, m_start);
    }
}
