/*
 * Gives testers a page to hand out skip-its, bring back the free use and open the roll-back popup.
 * It works on the player's real saved data.
 */
using System.ComponentModel;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;
using Container = Zarnock.Engine.Composition.Container;

namespace Zarnock.Game.Features.Offers;

public sealed class SkipItModuleDebug : BaseModuleDebug
{
    const string Page = "SKIP IT";

    [Inject] readonly SkipItDataModel m_model = null!;
    [Inject] readonly UIManager m_uiManager = null!;
    [Inject] readonly RewardGiver m_giver = null!;

    [Category(Page), Sort(0)] public int ToAddSkipIts { get; set; } = 5;

    /// <summary>
    /// Goes through the reward giver and not the model, so the reward is handled and shown as in
    /// play.
    /// </summary>
    [Category(Page), Sort(1)]
    public void AddSkipIts() => m_giver.Give([new() { RewardType = RewardType.SkipIt, Value = ToAddSkipIts }], hasSparks: true);

    [Category(Page), Sort(2)]
    public void SetFreeSkipIt()
    {
        // Saved by hand, because this flag is written past SetSkipItsCount. The free use comes
        // back only where the remote settings include one.
        m_model.Data.FreeSkipItUsed = false;
        m_model.Save();
    }

    [Category(Page), Sort(3)]
    public void TryShowRollBackPopup()
    {
        if (m_model.Data.SkipItsCount < 1) Log.Warning("No skipits to roll back!");
        else m_uiManager.ShowPanel<SkipItsRollBackPanel>();
    }
}

public sealed class SkipItModuleDebugInitializer(Container container) : BaseModuleDebugController<SkipItModuleDebug>(container);
