using Zarnock.Engine.Composition;
using Zarnock.Game.Features.Tutorials;

namespace Zarnock.Game.Play;

/// <summary>The campaign may begin its first levels anew each time.</summary>
public sealed class EndlessSaveController : BaseSaveController
{
    [Inject] readonly EndlessTutorialProvider m_endlessTutorialProvider = null!;

    public override bool CanSaveLevel() => m_endlessTutorialProvider.CanSaveLevel();
}
