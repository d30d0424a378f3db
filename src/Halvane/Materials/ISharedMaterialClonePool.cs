/*
 * Lets SharedMaterialClonePools keep pools of different key types in one list.
 */
namespace Halvane;

interface ISharedMaterialClonePool
{
    void MaintenanceTick(int frame);
}
