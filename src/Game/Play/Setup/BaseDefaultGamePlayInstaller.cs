/*
 * Adds the board, hint promotion and field counter controllers to the bindings of the base
 * installer, as objects already wired, which BindPart also queues for injection.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.Board;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Services;

namespace Zarnock.Game.Play;

public abstract class BaseDefaultGamePlayInstaller : BaseGamePlayInstaller
{
    [Wired] internal BaseFieldController m_fieldController = null!;
    [Wired] internal InAppHintPromotionController m_hintPromotionController = null!;
    [Wired] internal FieldCounterController m_fieldCounterController = null!;

    public override void InstallBindings()
    {
        base.InstallBindings();
        // Bound under the base class, so BaseSaveController gets its field whichever subclass is
        // wired.
        BindPart(m_fieldController, typeof(BaseFieldController));
        BindPart(m_hintPromotionController, typeof(InAppHintPromotionController));
        BindPart(m_fieldCounterController, typeof(FieldCounterController));
        Container.BindAll<FieldSizeProcessor>();
    }
}
