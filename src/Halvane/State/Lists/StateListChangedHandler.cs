/*
 * Hands listeners one list edit by read-only reference, not copied.
 */
namespace Halvane;

public delegate void StateListChangedHandler<T>(in StateListMutation<T> mutation);
