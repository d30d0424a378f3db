using Zarnock.Engine;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;

namespace Zarnock.Game.Ui.Panels;

/// <summary>
/// One change of what panels are on the screen. It begins in the next frame and always completes: an error of a panel is logged and makes it
/// fail.
/// </summary>
public abstract class PanelCommand(string panelId) : AbstractCommand
{
    readonly CancellationTokenSource m_cancellation = new();

    protected PanelCommand(AbstractUiPanel panel) : this(panel.PanelId) => Panel = panel;

    public string PanelId { get; } = panelId;

    /// <summary>The panel that the command works on; one that shows a panel has it once it exists.</summary>
    public AbstractUiPanel? Panel { get; protected set; }

    public bool IsCanceled => m_cancellation.IsCancellationRequested;

    public virtual void Cancel() => m_cancellation.Cancel();

    protected sealed override async Task<bool> ExecuteInternal(CancellationToken token)
    {
        using var linked = CancellationTokenSource.CreateLinkedTokenSource(m_cancellation.Token, token);
        await Wait.NextFrame();
        linked.Token.ThrowIfCancellationRequested();
        try
        {
            return await ExecutePanelCommand(linked.Token);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Log.Write(new(LogSeverity.Exception, DescribeFailure(e), e));
            return false;
        }
    }

    protected abstract Task<bool> ExecutePanelCommand(CancellationToken token);

    protected virtual string DescribeFailure(Exception error) =>
        $"{GetType().Name} of panel {UIPanelsGuidUtils.GetPanelNameByGuid(PanelId)}: {error.Message}";
}
