/*
 * Queues a changed modifier at its text's parser and then marks the text dirty, where Queue's
 * result decides whether the second step follows.
 */
using Zarnock.Engine;

namespace Halvane;

/// <summary>Makes a text redo what the change of a modifier asks for.</summary>
static class GlyphoraModifierInvalidation
{
    public static void MarkModifierDirty(GlyphoraBase? owner, BaseModifier? modifier, GlyphoraDirty flags)
    {
        if (!Queue(owner, modifier, flags)) return;
        // A modifier that names its own commit changes has them passed on with the flags.
        if (modifier is IModifierCommitChanges known) owner.SetDirty(flags, known.CommitChanges);
        else owner.SetDirty(flags);
    }

    public static void MarkModifierDirty(GlyphoraBase? owner, BaseModifier? modifier, GlyphoraDirty flags, GlyphoraCommitChanges changes)
    {
        if (Queue(owner, modifier, flags)) owner.SetDirty(flags, changes);
    }

    static bool Queue([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] GlyphoraBase? owner, BaseModifier? modifier, GlyphoraDirty flags)
    {
        if (flags == GlyphoraDirty.None || modifier is null || !EngineObject.Exists(owner)) return false;
        // One flag out of FullRebuild is enough for a restart; otherwise the modifier is only
        // applied again.
        if ((flags & GlyphoraDirty.FullRebuild) != 0) owner.AttributeParser?.QueueRestart(modifier);
        else owner.AttributeParser?.QueueReapply(modifier);
        // True even without a parser: the text is marked dirty all the same.
        return true;
    }
}
