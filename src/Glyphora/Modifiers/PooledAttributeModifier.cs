namespace Halvane;

/// <summary>
/// A modifier that gives each code point a value, for a later stage of the pipeline to read. All modifiers of a text with the same key write into the
/// same array, and share what reads it.
/// </summary>
public abstract class PooledAttributeModifier<T> : BaseModifier
{
    Func<AttributeChannel?>? channelFactory;

    /// <summary>Null while the modifier is not prepared.</summary>
    private protected PooledArrayAttribute<T>? attribute;

    protected abstract string AttributeKey { get; }

    private protected AttributeChannel? SharedChannel { get; private set; }

    public override object? ChannelIdentity => SharedChannel;

    /// <summary>Makes what all modifiers with the key share; null when there is nothing.</summary>
    private protected virtual AttributeChannel? CreateChannel() => null;

    protected override void OnEnable()
    {
        Buffers!.PrepareAttribute(ref attribute, AttributeKey);
        if (SharedChannel is not null) SharedChannel.Activate(AttributeKey, this, Owner!, Buffers);
        else SharedChannel = Buffers.ActivateChannel(AttributeKey, this, Owner!, channelFactory ??= CreateChannel);
    }

    protected override void OnDisable() => SharedChannel?.Deactivate(this);

    protected override void OnDestroy()
    {
        if (attribute is not null) Buffers?.ReleaseAttributeData(AttributeKey);
        (attribute, SharedChannel) = (null, null);
    }

    protected override void BeforeApply() => SharedChannel?.BeginCycle(CurrentApplyCycle);
}
