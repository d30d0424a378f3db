/*
 * Lets a tester force the popup and name a booster on a debug page. The page holds no values
 * itself: its properties read and write the injected PreLevelBoosterCheats, whose ForceShowPopup
 * the offering code checks ahead of its own rules.
 */
using System.ComponentModel;
using Zarnock.Engine.Composition;
using Zarnock.Game.DebugTools;
using Container = Zarnock.Engine.Composition.Container;

namespace Zarnock.Game.Rewards;

/// <summary>What a tester has asked of the reel.</summary>
public sealed class PreLevelBoosterCheats
{
    public bool ForceShowPopup { get; set; }
    public bool GetSpecificBooster { get; set; }
    public string BoosterId { get; set; } = "";
}

public sealed class PreLevelBoosterDebugGame : BaseModuleDebug
{
    const string Page = "PRE LEVEL BOOSTER";

    [Inject] readonly PreLevelBoosterCheats m_cheats = null!;
    [Inject] readonly PreLevelBoosterModuleProvider m_provider = null!;

    [Category(Page), Sort(0)] public bool ForceShowPopup { get => m_cheats.ForceShowPopup; set => m_cheats.ForceShowPopup = value; }
    [Category(Page), Sort(1)] public bool GetSpecificBooster { get => m_cheats.GetSpecificBooster; set => m_cheats.GetSpecificBooster = value; }
    [Category(Page), Sort(2)] public string BoosterId { get => m_cheats.BoosterId; set => m_cheats.BoosterId = value; }

    [Category(Page), Sort(3)] public void PreviousBooster() => Step(-1);

    [Category(Page), Sort(4)] public void NextBooster() => Step(1);

    void Step(int way)
    {
        var ids = m_provider.GetAllPreLevelBoosterConfigs().Select(config => config.ID).ToList();
        // Wraps around at both ends: of three ids, the next after index 2 is (2 + 1 + 3) % 3 = 0.
        // An unknown id has index -1, so that next gives the first and previous, raised to 0,
        // gives the last.
        BoosterId = ids[(Math.Max(ids.IndexOf(BoosterId), way > 0 ? -1 : 0) + way + ids.Count) % ids.Count];
        // The setter only passes the value on, so the change is announced here.
        OnPropertyChanged(nameof(BoosterId));
    }
}

public sealed class PreLevelBoosterDebugGameController(Container container) : BaseModuleDebugController<PreLevelBoosterDebugGame>(container);
