using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.App;

/// <summary>
/// A part of a module: the module itself, its view or its screen. All parts live in one container. What a part subscribes to without a key
/// ends with the stage it is in: when it hides, or when it is destroyed.
/// </summary>
public abstract class BaseModule : Component, IInjected
{
    Action<bool, BaseModule>? m_loadCallback;
    Action? m_showCallback;

    protected BaseModule() => TypeName = GetType().Name;

    /// <summary>What a module is shown with. Modules have classes of their own for it.</summary>
    public abstract class AbstractArgs;

    /// <summary>The class's name: by it modules are shown and hidden.</summary>
    public string TypeName { get; }

    public SubscriptionStage CurrentSubscriptionStage { get; private set; }

    /// <summary>What it is loaded and shown with.</summary>
    public AbstractArgs? BaseArgs { get; private set; }

    public ReactiveProperty<bool> LoadingAssets { get; } = new(false);
    public ReactiveProperty<bool> IsShowed { get; } = new(false);

    protected SubscribersContainer SubscribersContainer { get; } = new();
    protected Container Container { get; private set; } = null!;

    [Inject] protected SignalBus SignalBus { get; private set; } = null!;

    /// <summary>Which part of a module it is.</summary>
    protected abstract Type BaseClass { get; }

    void IInjected.OnInjected()
    {
        CurrentSubscriptionStage = SubscriptionStage.Inactive;
        OnInit();
    }

    /// <summary>Gets ready what showing needs, and tells the callback whether that worked.</summary>
    public void LoadAssets(AbstractArgs? args = null, Action<bool, BaseModule>? callback = null)
    {
        // Who asks while it still loads waits with those who asked before.
        m_loadCallback = LoadingAssets.Value ? m_loadCallback + callback : callback;
        BaseArgs = args ?? CreateDefaultArgs();
        LoadingAssets.Value = true;
        OnLoadAssets();
    }

    /// <summary>Ends what <see cref="LoadAssets"/> began.</summary>
    public void OnAssetsLoaded(bool result)
    {
        LoadingAssets.Value = false;
        m_loadCallback?.Invoke(result, this);
    }

    public void Show(Action? showCallback = null)
    {
        m_showCallback = showCallback;
        CurrentSubscriptionStage = SubscriptionStage.Show;
        OnShow();
        IsShowed.Value = true;
    }

    /// <summary>Everything of the module can be seen.</summary>
    public void OnShowed() => m_showCallback?.Invoke();

    public void Hide()
    {
        IsShowed.Value = false;
        FreeSubscribers(SubscriptionStage.Show);
        OnHide();
        BaseArgs = null;
        CurrentSubscriptionStage = SubscriptionStage.Inactive;
    }

    public void Subscribe<T>(Observable<T> source, Action<T> callback, object? key = null) =>
        SubscribersContainer.Subscribe(source, callback, key ?? CurrentSubscriptionStage);

    public void FreeSubscribers(object? key = null) => SubscribersContainer.FreeSubscribers(key ?? CurrentSubscriptionStage);

    /// <summary>Binds this part under its own class and interfaces, and as a part of its kind, also by name.</summary>
    public void InstallBindings(Container container)
    {
        Container = container;
        container.Bind(BaseClass, [BaseClass]).From(this);
        container.Bind(BaseClass, [BaseClass], TypeName).From(this);
        container.Bind(GetType(), [.. Contracts()]).From(this);
        OnBindingBase();
    }

    /// <summary>Filled by the container, not yet shown.</summary>
    protected virtual void OnInit() { }
    protected virtual void OnDeInit() { }

    /// <summary>What it is shown with when nobody says.</summary>
    protected virtual AbstractArgs? CreateDefaultArgs() => null;

    protected virtual void OnLoadAssets() { }
    protected virtual void OnShow() { }
    protected virtual void OnHide() { }

    /// <summary>Add to <see cref="Container"/> what only this module has.</summary>
    protected virtual void OnBindingBase() { }

    protected override void OnDestroyed()
    {
        OnDeInit();
        SubscribersContainer.FreeAllSubscribers();
        CurrentSubscriptionStage = SubscriptionStage.None;
    }

    IEnumerable<Type> Contracts()
    {
        for (var type = GetType(); type != BaseClass; type = type.BaseType!)
            if (!type.IsAbstract) yield return type;
        foreach (var contract in GetType().GetInterfaces()) yield return contract;
    }
}
