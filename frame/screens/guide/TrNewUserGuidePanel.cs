namespace Whale.Frame;

/// <summary>Shows a new child, or who helps it, how the training goes. The picture can be kept.</summary>
public sealed class TrNewUserGuidePanel : Component
{
    /// <summary>Who has less experience is new.</summary>
    const int ExperienceThreshold = 50;

    bool isFirstDay;

    public Node guidePanel = null!;
    public required Picture guideImage;
    public required Button closeButton, saveButton;
    public required OvWeakVisionSwitchPanel visionTypePanel;

    protected override void OnCreate()
    {
        closeButton.OnClick(HideGuide);
        saveButton.OnClick(OnSaveButtonClick);
    }

    public bool ShouldShowGuide => Users.CurrentUser is { } user && user.Experience < ExperienceThreshold;

    /// <summary>Who has no experience at all is asked for the kind of weak vision afterwards. The day's reward may come while the guide is read.</summary>
    public void ShowGuide()
    {
        isFirstDay = Users.CurrentUser is { Experience: 0 };
        guidePanel.Show();
    }

    protected override bool OnBack()
    {
        if (!guidePanel.IsShown) return false;
        HideGuide();
        return true;
    }

    void HideGuide()
    {
        guidePanel.Hide();
        if (isFirstDay) visionTypePanel.ShowPanel();
    }

    void OnSaveButtonClick()
    {
        saveButton.SetText(World.Gallery.Save(guideImage.Art!, "新用户引导图"));
    }
}
