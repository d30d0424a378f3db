using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>A part of a screen that is set up once, and ends with its node at the latest.</summary>
public abstract class UIWidget : UiComponent, IInitializable, IDisposable
{
    /// <summary>Sets itself up when it wakes.</summary>
    internal bool m_autoInitializationEnabled;

    public bool IsInitialized { get; private set; }

    /// <summary>What ends with <see cref="Dispose"/>.</summary>
    protected CompositeDisposable LifeTimeDisposables { get; } = [];

    public void Initialize()
    {
        if (IsInitialized)
        {
            Log.Warning($"UIWidget '{Name}' already initialized", this);
            return;
        }
        IsInitialized = true;
        InternalInitialization();
    }

    public void Dispose()
    {
        if (!IsInitialized) return;
        LifeTimeDisposables.Clear();
        IsInitialized = false;
        InternalDeinitialization();
    }

    protected virtual void InternalInitialization() { }

    protected virtual void InternalDeinitialization() { }

    protected override void OnAwake()
    {
        if (m_autoInitializationEnabled) Initialize();
    }

    protected override void OnDestroyed() => Dispose();
}
