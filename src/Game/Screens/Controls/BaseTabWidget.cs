using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Screens;

/// <summary>One page of several of which one is open. Its content is made when it is opened for the first time.</summary>
public abstract class BaseTabWidget : UiComponent
{
    [Wired] internal TabButtonWidget m_targetButton = null!;

    bool m_isInitialized;

    public event Action<BaseTabWidget>? OnTabClickedEvent;

    public bool Selected { get; private set; }

    public virtual void Initialize() => m_isInitialized = true;

    public virtual void DeInitialize() => m_isInitialized = false;

    public virtual void SelectTab()
    {
        Selected = true;
        m_targetButton.Select();
        if (!m_isInitialized) Initialize();
    }

    public virtual void UnselectTab()
    {
        Selected = false;
        m_targetButton.Unselect();
    }

    public virtual void SetInteractable(bool isInteractable) => m_targetButton.m_button.IsInteractable = isInteractable;

    /// <summary>Whoever holds the tabs decides what opens.</summary>
    protected virtual void OnTabClicked() => OnTabClickedEvent?.Invoke(this);

    protected override void OnAwake() => m_targetButton.m_button.Clicked += OnTabClicked;

    protected override void OnDestroyed() => m_targetButton.m_button.Clicked -= OnTabClicked;
}
