namespace Whale.Frame;

/// <summary>Shows a new child, or who helps it, how the training goes. The picture can be kept.</summary>
public sealed class TrNewUserGuidePanel : Component
{
    const float OfferDelay = 1.6f, VisionTypeDelay = 0.2f;

    public Node guidePanel = null!;
    public Picture guideImage = null!;
    public Button? closeButton, saveButton;
    public OvWeakVisionSwitchPanel? visionTypePanel;

    /// <summary>Who has less experience is new.</summary>
    public int experienceThreshold = 50;

    protected override void OnCreate()
    {
        closeButton.OnClick(HideGuide);
        saveButton.OnClick(OnSaveButtonClick);
    }

    bool ShouldShowGuide => Users.CurrentUser is { } user && user.Experience < experienceThreshold;

    /// <summary>Shows the guide in a moment, if the child is new.</summary>
    public void OfferGuide() => After(OfferDelay, () =>
    {
        if (ShouldShowGuide) guidePanel.Show();
    });

    void HideGuide()
    {
        guidePanel.Hide();
        if (visionTypePanel && Users.CurrentUser is { Experience: 0 }) After(VisionTypeDelay, visionTypePanel.ShowPanel);
    }

    void OnSaveButtonClick()
    {
        var isSaved = TrAndroidStorage.SaveImageToGallery(guideImage.Art!, "新用户引导图");
        saveButton!.Say(isSaved ? "已保存" : "保存失败");
    }
}
