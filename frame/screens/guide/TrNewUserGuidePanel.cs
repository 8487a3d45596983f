namespace Whale.Frame;

/// <summary>Shows a new child, or who helps it, how the training goes. The picture can be kept.</summary>
public sealed class TrNewUserGuidePanel : Component
{
    const float VisionTypeDelay = 0.2f;

    public Node guidePanel = null!;
    public required Picture guideImage;
    public required Button closeButton, saveButton;
    public required OvWeakVisionSwitchPanel visionTypePanel;

    /// <summary>Who has less experience is new.</summary>
    public int experienceThreshold = 50;

    protected override void OnCreate()
    {
        closeButton.OnClick(HideGuide);
        saveButton.OnClick(OnSaveButtonClick);
    }

    public bool ShouldShowGuide => Users.CurrentUser is { } user && user.Experience < experienceThreshold;

    public void ShowGuide() => guidePanel.Show();

    void HideGuide()
    {
        guidePanel.Hide();
        if (Users.CurrentUser is { Experience: 0 }) After(VisionTypeDelay, visionTypePanel.ShowPanel);
    }

    void OnSaveButtonClick()
    {
        var isSaved = TrAndroidStorage.SaveImageToGallery(guideImage.Art!, "新用户引导图");
        saveButton.Say(isSaved ? "已保存" : "保存失败");
    }
}
