namespace Zarnock.Engine.Motion;

/// <summary>What a state of a graph does beyond playing its clip. Each animator has its own.</summary>
public abstract class StateBehaviour
{
    public virtual void OnStateEnter(Animator animator) { }
    public virtual void OnStateUpdate(Animator animator) { }
    public virtual void OnStateExit(Animator animator) { }
}
