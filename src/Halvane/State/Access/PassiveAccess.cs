namespace Halvane;

/// <summary>A stored field that announces nothing.</summary>
public sealed class PassiveAccess<TOwner, TValue>(string name, FieldReference<TOwner, TValue> reference) : MemberAccess(default, name)
    where TOwner : class
{
    internal override void Copy(object source, object target, StateCopyContext context) =>
        reference((TOwner)target) = StateCopy.CopyAny(reference((TOwner)source), context);

    internal override void Replay(object source, object target, StateCopyContext context) => reference((TOwner)target) = reference((TOwner)source);
}
