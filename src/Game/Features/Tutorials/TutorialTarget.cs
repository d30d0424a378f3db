/*
 * Enters itself with the tutorial manager when it awakes and leaves it when destroyed, so the
 * manager holds it for just that time. Being disabled in between does not take it out.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Something on the screen that a lesson can point to.</summary>
public sealed class TutorialTarget : Component
{
    [Wired] internal string m_tutorialID = "";
    [Wired] internal string m_uniqueID = "";

    [Inject] readonly TutorialManager m_tutorialManager = null!;

    public string TutorialID => m_tutorialID;
    public string UniqueID => m_uniqueID;

    protected override void OnAwake() => m_tutorialManager.AddTutorialTarget(this);
    protected override void OnDestroyed() => m_tutorialManager.RemoveTutorialTarget(this);
}
