using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Play;

/// <summary>Something that comes up once a result is shown, before the player can go on. It registers with the container as long as it lives.</summary>
public interface IWinPanelElement : IOrder
{
    bool CanShow();
    /// <summary>Ends when the player has seen to it.</summary>
    Task ShowElement();
}

public interface IWinPanelElementsContainer
{
    void RegisterElement(IWinPanelElement element);
    void UnRegisterElement(IWinPanelElement element);
    /// <summary>Shows, one after another, all that have something to show.</summary>
    Task ShowElements();
}

public sealed class WinPanelElementsContainer(IWinPanelElementConflictResolver conflictResolver) : IWinPanelElementsContainer
{
    readonly List<IWinPanelElement> m_elements = [];

    public void RegisterElement(IWinPanelElement element)
    {
        if (!m_elements.Contains(element)) m_elements.Add(element);
    }

    public void UnRegisterElement(IWinPanelElement element) => m_elements.Remove(element);

    public async Task ShowElements()
    {
        var elements = m_elements.InOrder().Where(static element => element.CanShow()).ToList();
        foreach (var element in conflictResolver.ResolveConflicts(elements)) await element.ShowElement();
    }
}

/// <summary>What comes up at one result comes once. Whoever goes on before it did meets it on the way, not over the next screen.</summary>
public sealed class ResultElements(IWinPanelElementsContainer container)
{
    Task? m_shown;

    /// <summary>Ends when the player has seen all of it, or it has failed.</summary>
    public Task Show() => m_shown ??= ShowOnce();

    async Task ShowOnce()
    {
        try
        {
            await container.ShowElements();
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Log.Exception(e, this);
        }
    }
}

/// <summary>Keeps two questions from coming up at one result.</summary>
public interface IWinPanelElementConflictResolver
{
    List<IWinPanelElement> ResolveConflicts(List<IWinPanelElement> elements);
}

public sealed class WinPanelElementConflictResolver : IWinPanelElementConflictResolver
{
    /// <summary>By the names of their classes: who displaces whom.</summary>
    static readonly Dictionary<string, string[]> s_displaced = new() { ["FireworksWinPanelElement"] = ["ShowRateUsWinPanelElement"] };

    public List<IWinPanelElement> ResolveConflicts(List<IWinPanelElement> elements) =>
        elements.FindAll(element => !elements.Exists(other => s_displaced.GetValueOrDefault(other.GetType().Name)?.Contains(element.GetType().Name) == true));
}

public abstract class BaseWinPanelElement(IWinPanelElementsContainer container) : IWinPanelElement, IInitializable, ILateDisposable
{
    public abstract int Order { get; }
    public abstract bool CanShow();
    public abstract Task ShowElement();

    public void Initialize() => container.RegisterElement(this);

    public void LateDispose() => container.UnRegisterElement(this);
}
