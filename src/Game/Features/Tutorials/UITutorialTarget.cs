using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>A button that a lesson asks the player to tap.</summary>
public sealed class UITutorialTarget : UiComponent, IClickableTarget
{
    [Wired] internal Button m_button = null!;

    /// <summary>The hole in the dark has its place, size and shape.</summary>
    [Wired] internal Image m_maskImage = null!;

    [Inject] readonly TutorialTargetView m_tutorialTargetView = null!;

    public event Action? EventTargetClicked;

    public void Activate() => m_tutorialTargetView.ShowTutorial(m_maskImage.Node.Rect!, m_maskImage.Sprite);
    public void Deactivate() => m_tutorialTargetView.HideTutorial();

    protected override void OnEnabled() => m_button.Clicked += OnClicked;
    protected override void OnDisabled() => m_button.Clicked -= OnClicked;

    void OnClicked() => EventTargetClicked?.Invoke();
}
