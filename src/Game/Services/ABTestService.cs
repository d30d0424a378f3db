using Zarnock.Engine.Assets;

namespace Zarnock.Game.Services;

/// <summary>Lets a tester choose the group of an experiment.</summary>
public interface IABTestService
{
    /// <summary>The group to be in, whatever chance says; −1 for none.</summary>
    int DebugTestGroup { get; set; }
}

sealed class ABTestService : IABTestService
{
    const string Key = "ab_test_debug_key";

    int m_debugTestGroup = Preferences.GetInt(Key, -1);

    public int DebugTestGroup
    {
        get => m_debugTestGroup;
        set
        {
            if (m_debugTestGroup == value) return;
            m_debugTestGroup = value;
            Preferences.SetInt(Key, value);
        }
    }
}
