/*
 * Puts the combo's timer rules and two combo actions on a debug page. The settings write straight
 * into the data of ComboRemoteConfig, while the actions go through IDebugComboModule to the combo
 * itself.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.DebugTools;
using CategoryAttribute = System.ComponentModel.CategoryAttribute;

namespace Zarnock.Game.Events.Leagues;

public sealed class ComboModuleDebugGameController(Container container) : BaseModuleDebugController<ComboModuleDebugGame>(container);

/// <summary>Its two settings take effect when the week takes over the remote ones.</summary>
public sealed class ComboModuleDebugGame : BaseModuleDebug
{
    const string CategoryName = "COMBO";

    [Inject] readonly IDebugComboModule m_combo = null!;
    [Inject] readonly ComboRemoteConfig m_config = null!;

    /// <summary>
    /// Whole seconds. With 0 there is no timer even if UseComboTimer is true, since
    /// ComboTimerController also asks for a time above 0.
    /// </summary>
    [Category(CategoryName)] public int ComboTimer { get => m_config.ComboRemoteData.TimeOut; set => m_config.ComboRemoteData.TimeOut = value; }
    [Category(CategoryName)] public bool UseComboTimer { get => m_config.ComboRemoteData.UseTimeOut; set => m_config.ComboRemoteData.UseTimeOut = value; }

    [Category(CategoryName)]
    public void ActivateCombo() => m_combo.DebugActivateCombo();

    [Category(CategoryName)]
    public void IncreaseCombo() => m_combo.DebugIncreaseCombo();
}
