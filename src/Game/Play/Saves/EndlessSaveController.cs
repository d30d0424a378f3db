using Zarnock.Engine.Composition;
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Features.Tutorials;

namespace Zarnock.Game.Play;

/// <summary>The campaign may begin its first levels anew each time.</summary>
public sealed class EndlessSaveController : BaseSaveController
{
    [Inject] readonly EndlessTutorialProvider m_endlessTutorialProvider = null!;

    public override bool CanSaveLevel() => m_endlessTutorialProvider.CanSaveLevel();

    /// <summary>
    /// A level counts as won only when its result is shown, seconds after the last letter, and a full board is begun anew when it is loaded.
    /// So the board stays saved as it was before that letter, for whoever closes the game in between.
    /// </summary>
    protected override void SaveField(bool updateSave)
    {
        if (!m_fieldController.IsFieldCompleted()) base.SaveField(updateSave);
        else if (updateSave) UpdateSave();
    }
}
