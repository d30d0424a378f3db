/*
 * The signature for settings subscribers, which receive the change by read-only reference.
 */
namespace Halvane;

public delegate void SettingsChangedHandler(in StateChange change);
