namespace Snoutkin.Client;

public sealed class NewWheelEventMgr : MonoSingleton<NewWheelEventMgr>
{
    public object? newWheelEventData => null;

    public bool IsValid() => false;

    public List<WheelItemData> GetReplaceWheelItems() => Global.UserData.WheelInfoData.GetLastItems();
}
