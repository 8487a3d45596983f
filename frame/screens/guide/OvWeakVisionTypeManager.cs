namespace Whale.Frame;

public enum WeakVisionType { None, Hyperopia }

/// <summary>Stores the type of amblyopia that the training is for. Only one type exists so far, so it is selected automatically.</summary>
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
