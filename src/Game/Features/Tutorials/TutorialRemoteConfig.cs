using Zarnock.Game.App;

namespace Zarnock.Game.Features.Tutorials;

public enum ETutorialFingerType
{
    Default = 0,
    Flat = 1,
}

public sealed class TutorialRemoteConfig : RemoteConfig
{
    [RemoteIntFieldGrowthbook("tutorial_finger_type")] internal int m_tutorialFingerType = (int)ETutorialFingerType.Flat;
    [RemoteBoolFieldGrowthbook("save_progress_on_tutorials")] internal bool m_saveProgressOnTutorials = true;

    public ETutorialFingerType TutorialFingerType => (ETutorialFingerType)m_tutorialFingerType;

    /// <summary>The first levels are kept like all others when the player leaves them.</summary>
    public bool SaveProgressOnTutorials => m_saveProgressOnTutorials;
}
