using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>A button at the foot of the menu. It keeps away while the player learns the game, and is locked until what it leads to is there.</summary>
public abstract class FooterButtonWidget : UIAnimatedButtonWidget
{
    [Wired] internal Node m_root = null!;
    internal Node[] m_lockedRoot = [], m_unLockedRoot = [];

    public ReactiveCommand VisibleChangedCommand { get; } = new();

    [Inject] ITutorialProvider TutorialProvider { get; set; } = null!;

    /// <summary>False lets a locked button be pressed, so that it can say why.</summary>
    protected virtual bool LockInteractableInLockedState => true;

    public override void ShowWidget()
    {
        var canShow = CanShow();
        var isLocked = canShow && IsLocked();
        foreach (var node in m_lockedRoot) node.ActiveSelf = isLocked;
        SetVisible(canShow);
        if (!canShow) return;

        foreach (var node in m_unLockedRoot) node.ActiveSelf = !isLocked;
        Interactable = !isLocked || !LockInteractableInLockedState;
        if (isLocked) return;
        base.ShowWidget();
        Initialize();
    }

    public virtual void SetVisible(bool visible)
    {
        m_root.ActiveSelf = visible;
        VisibleChangedCommand.Execute(Unit.Default);
    }

    protected abstract bool IsLocked();
    protected virtual bool CanShow() => !TutorialProvider.IsTutorial();

    /// <summary>The button is there and open.</summary>
    protected virtual void Initialize() { }

    protected override void OnDestroyed()
    {
        VisibleChangedCommand.Dispose();
        base.OnDestroyed();
    }
}
