namespace Halvane;

/// <summary>Whether an object gets what a pointer does, and whether that ends there or goes on to what lies beneath.</summary>
[Flags]
public enum PointerRoutingMode : byte
{
    Pass = 0,
    Receive = 1,
    Block = 2,
    ReceiveAndBlock = Receive | Block,
}
