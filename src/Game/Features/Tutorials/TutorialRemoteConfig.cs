using Zarnock.Game.App;

namespace Zarnock.Game.Features.Tutorials;

public enum ETutorialFingerType
{
    Default = 0,
    Flat = 1,
}

public sealed class TutorialRemoteConfig : RemoteConfig
{
    [RemoteEnumField("tutorial_finger_type", typeof(ETutorialFingerType))] internal ETutorialFingerType m_tutorialFingerType = ETutorialFingerType.Flat;
    [RemoteBoolFieldGrowthbook("save_progress_on_tutorials")] internal bool m_saveProgressOnTutorials = true;

    public ETutorialFingerType TutorialFingerType => m_tutorialFingerType;

    /// <summary>The first levels are kept like all others when the player leaves them.</summary>
    public bool SaveProgressOnTutorials => m_saveProgressOnTutorials;
}
