namespace Whale.Frame;

public enum WeakVisionType { None, Hyperopia }

/// <summary>Stores the child's type of amblyopia. The app supports only one type, and selects it automatically.</summary>
public sealed class OvWeakVisionTypeManager : Singleton<OvWeakVisionTypeManager>
{
    protected override void OnAwake()
    {
        Node.KeepForever();
        SetVisionType(WeakVisionType.Hyperopia);
    }

    public void SetVisionType(WeakVisionType type)
    {
        World.AppSettings.Set("OvWeakVisionType", (int)type);
        World.AppSettings.Set("OvFirstSelectVisionType", 1);
        World.AppSettings.Save();
    }
}
