using System.ComponentModel;
using Zarnock.Engine.Composition;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Services;

sealed class ABDebugTools : BaseModuleDebug
{
    [Inject] readonly IABTestService m_abTestService = null!;

    /// <summary>Counted from 1; 0 leaves it to chance. It counts from the next start on.</summary>
    [Category("User"), DisplayName("Debug A/B Test Group"), NumberRange(0, 3)]
    public int ABTestGroup
    {
        get => m_abTestService.DebugTestGroup + 1;
        set
        {
            m_abTestService.DebugTestGroup = value - 1;
            OnPropertyChanged();
        }
    }
}
