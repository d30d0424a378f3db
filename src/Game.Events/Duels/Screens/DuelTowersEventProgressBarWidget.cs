/*
 * Shows the won duels as a bar and as a text such as 3/12, both worked out from the stored count
 * and the provider's total. After Build, either Initialize shows the present count, or
 * PrepareForAnimation shows one less and PlayProgressAnimation runs up to the present one. The win
 * must be stored before that, since the animation adds nothing to the count.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Duels;

/// <summary>How many of all duels are won.</summary>
public sealed class DuelTowersEventProgressBarWidget : UiComponent
{
    [Wired] internal Slider m_progressBar = null!;
    [Wired] internal Glyphora m_progressText = null!;

    [Inject] DuelTowersEventBundleProvider Bundles { get; set; } = null!;
    [Inject] DuelTowersStorageModel Storage { get; set; } = null!;

    int Won => Storage.Data.CompletedLevelsCountInBundle;

    public Node Build(UiRect rect) => new("Progress", rect: rect)
    {
        this,
        Kit.Icon("flag", UiRect.Box(56, 56, anchor: Anchor.Left), Kit.Plum),
        Kit.Progress(UiRect.Row(26, anchor: 0.5f, left: 80, right: 150), out m_progressBar, Kit.Plum),
        Kit.Text("", 38, out m_progressText, FontWeight.Bold, rect: UiRect.Box(130, 56, -65, 0, Anchor.Right, Anchor.Center)).OneLine(),
    };

    public void Initialize() => Show(Won);

    /// <summary>As it was before the last win.</summary>
    public void PrepareForAnimation() => Show(Math.Max(Won - 1, 0));

    public Sequence PlayProgressAnimation(float delay = 0)
    {
        // Read once, so that text and bar end on the same count even if the storage changes during
        // the pause.
        var won = Won;
        return new Sequence(this).AppendPause(delay).Append(() => ShowCount(won))
            .Append(m_progressText.Node.Swell(1.25f)).Join(m_progressBar.ValueTo(ShareOf(won), 0.35f).SetEase(TweenEase.OutCubic));
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    /// <summary>
    /// A total of 0 gives an empty bar and no division by zero. The cast keeps the fraction: 3 won
    /// of 12 is 0.25.
    /// </summary>
    float ShareOf(int won) => Bundles.GetMaxLevelsCount() is > 0 and var all ? (float)won / all : 0;

    void ShowCount(int won) => m_progressText.SetText($"{won}/{Bundles.GetMaxLevelsCount()}");

    void Show(int won)
    {
        ShowCount(won);
        m_progressBar.Value = ShareOf(won);
    }
}
