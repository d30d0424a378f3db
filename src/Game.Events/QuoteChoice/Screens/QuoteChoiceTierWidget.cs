using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>The tiers side by side: those that are done, the one that is played, and those that are still locked.</summary>
public sealed class QuoteChoiceTierWidget : UiComponent
{
    readonly List<QuoteChoiceTierItemWidget> m_items = [];

    [Inject] QuoteChoiceDataProvider Provider { get; set; } = null!;
    [Inject] Container Container { get; set; } = null!;

    /// <summary>Null for a tier that the rules don't have.</summary>
    public QuoteChoiceTierItemWidget? this[int tier] => m_items.ElementAtOrDefault(tier);

    public void UpdateItems(int currentTier, int completedInTier)
    {
        var tiers = Provider.GetRemoteData().Tiers;
        while (m_items.Count < tiers.Count) m_items.Add(Container.Instantiate(Template.Of<QuoteChoiceTierItemTemplate>(), Node));

        foreach (var (tier, levels) in tiers.Index())
            m_items[tier].Initialize(QuoteChoiceTierVisualData.Of(tier), tier < currentTier ? levels : tier == currentTier ? completedInTier : null, levels);
    }
}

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

sealed class QuoteChoiceTierItemTemplate : Template<QuoteChoiceTierItemWidget>
{
    protected override Node Build(QuoteChoiceTierItemWidget item) => new("Tier", rect: UiRect.Box(100, 150))
    {
        item,
        Kit.Text("", 36, out item.m_titleText, FontWeight.Bold, rect: UiRect.Row(50)).OneLine(),
        Kit.Progress(UiRect.Row(26, anchor: 0.5f), out item.m_progressBar),
        Kit.Text("", 34, out item.m_progressText, FontWeight.Bold, rect: UiRect.Box(200, 50, 0, -50)),
        EventLock.Create(UiRect.Box(44, 44, 0, -50), Kit.SoftInk, out item.m_lockerUnlockAnimation),
    };
}
