namespace Snoutkin.Client;

public sealed class NewWheelEventMgr : MonoSingleton<NewWheelEventMgr>
{
    public bool IsValid() => false;

    public List<WheelItemData> GetReplaceWheelItems() => Global.UserData.WheelInfoData.GetLastItems();
}
