using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.QuoteChoice;

public sealed class QuoteChoiceTierItemWidget : UiComponent
{
    [Wired] internal Glyphora m_titleText = null!, m_progressText = null!;
    [Wired] internal Slider m_progressBar = null!;
    [Wired] internal UnlockAnimation m_lockerUnlockAnimation = null!;

    QuoteChoiceTierVisualData m_visualData = null!;
    int m_levels;

    public Vector3 AnimationTargetPoint => m_progressText.Node.Position;

    Graphic Fill => m_progressBar.Fill!.Node.GetComponent<Graphic>()!;

    /// <param name="completed">Null while it is locked.</param>
    public void Initialize(QuoteChoiceTierVisualData visualData, int? completed, int levels)
    {
        (m_visualData, m_levels) = (visualData, levels);
        m_titleText.SetText(Terms.Translate(visualData.NameKey));
        m_lockerUnlockAnimation.Node.ActiveSelf = completed is null;
        m_progressBar.Value = ShareOf(completed ?? 0);
        SetProgress(completed);
    }

    public Task PlayProgressAnimation(int completed, CancellationToken token)
    {
        SetProgress(completed);
        return new Sequence(this).Append(m_progressBar.ValueTo(ShareOf(completed), 0.3f).SetEase(TweenEase.OutBack))
            .Join(m_progressText.Node.PunchScale(new(0.22f), 0.3f, vibrato: 1)).WaitAsync(token);
    }

    public async Task PlayUnlockTierAnimation(CancellationToken token)
    {
        await m_lockerUnlockAnimation.PlayUnlockAnimation(token);
        token.ThrowIfCancellationRequested();
        SetProgress(0);
        await m_progressText.Node.PopIn().WaitAsync(token);
    }

    float ShareOf(int completed) => m_levels > 0 ? Math.Min((float)completed / m_levels, 1) : 1;

    void SetProgress(int? completed)
    {
        m_progressText.SetText(completed is null ? "" : $"{completed}/{m_levels}");
        m_titleText.Color = m_progressText.Color = completed is null ? Kit.SoftInk : completed >= m_levels ? Kit.Teal : m_visualData.TitleColor;
        Fill.Color = completed is null or 0 ? Color.Clear : completed >= m_levels ? Kit.Teal : m_visualData.ProgressBarColor;
    }
}
