using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>A thing of the world that a lesson asks the player to tap. The box around its mesh takes the tap, lit or not.</summary>
public sealed class TutorialTarget3D : Component, IClickableTarget
{
    [Wired] internal MeshRenderer m_target = null!;
    [Wired] internal Camera m_camera = null!;

    [Inject] readonly TutorialTargetView m_tutorialTargetView = null!;

    public event Action? EventTargetClicked;

    public void Activate() => m_tutorialTargetView.ShowTutorial(m_target.Node, m_camera);
    public void Deactivate() => m_tutorialTargetView.HideTutorial();

    protected override void OnUpdate()
    {
        var input = InputState.Current;
        if (input.WentDown(PointerButton.Primary) && m_camera.ScreenRay(input.MousePosition).Hits(m_target.Bounds)) EventTargetClicked?.Invoke();
    }
}
