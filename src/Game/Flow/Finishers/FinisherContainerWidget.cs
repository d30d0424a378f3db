using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>Has a place on the result for something special that the player has just reached.</summary>
public sealed class FinisherContainerWidget : UiComponent
{
    [Inject] readonly FinisherDataProvider m_finisherDataProvider = null!;

    AbstractFinisherWidget? m_currentFinisher;

    /// <summary>Ends when it is there, or at once when there is nothing to show.</summary>
    public Task TryShowFinisher()
    {
        if (!m_finisherDataProvider.IsAvailable() || !m_finisherDataProvider.TryGetAvailableFinisherConfig(out var config)) return Task.CompletedTask;
        m_currentFinisher = config.CreateFinisher(Node);
        return m_currentFinisher?.ShowWidget() ?? Task.CompletedTask;
    }

    public void HideWidget()
    {
        m_currentFinisher?.HideWidget();
        m_currentFinisher = null;
    }
}

public abstract class AbstractFinisherWidget : UIWidget
{
    /// <summary>Ends when it is there, or was hidden on its way.</summary>
    public abstract Task ShowWidget();
    public abstract void HideWidget();
}
