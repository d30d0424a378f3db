namespace Halvane;

/// <summary>A share on all ranges of a query, as the text's registry sees it.</summary>
interface IOwnedParameterSetLifecycle
{
    bool IsAlive { get; }

    /// <summary>Follows the ranges that the query finds now.</summary>
    void Reconcile();

    /// <summary>Ends the share; the registry forgets it itself.</summary>
    void Kill();
}
