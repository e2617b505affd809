#include "ui/connect_windows.h"

#include "ui/components/autosized_popup.h"
#include "ui/components/avatar_picker.h"
#include "ui/components/log_out_icon.h"
#include "ui/components/logo_screen.h"
#include "ui/components/masked_particles.h"
#include "ui/components/pointer_messages.h"
#include "ui/components/popup_trigger.h"
#include "ui/components/pulsating.h"
#include "ui/components/screen_shade.h"
#include "ui/components/screen_tests.h"
#include "ui/components/scroll_fixes.h"
#include "ui/components/slide_in_out_rect_transform.h"
#include "ui/components/table_ui_example.h"
#include "ui/components/tutor.h"
#include "ui/components/ui_particle_shape_scaler.h"
#include "ui/debug_list.h"
#include "ui/pieces/counting_label.h"
#include "ui/pieces/rising_note.h"
#include "ui/ui_button.h"
#include "ui/ui_creator.h"
#include "ui/windows/confirm_window_big_ui_controller.h"
#include "ui/windows/confirm_window_ui_controller.h"
#include "ui/windows/credits_ui_controller.h"
#include "ui/windows/exit_game_window_ui_controller.h"
#include "ui/windows/help_ui_controller.h"
#include "ui/windows/input_window_ui_controller.h"
#include "ui/windows/language_select_window_ui_controller.h"
#include "ui/windows/main_menu_ui_controller.h"
#include "ui/windows/mode_window_ui_controller.h"
#include "ui/windows/new_user_window_ui_controller.h"
#include "ui/windows/options_window_ui_controller.h"
#include "ui/windows/temp_window_ui_controller.h"
#include "ui/windows/user_selection_window_ui_controller.h"

void ConnectWindows() {
  ComponentTypeTable& types = ComponentTypes();
  types.Add<UICreator>("UICreator");

  types.Add<ConfirmWindowBigUIController>("ConfirmWindowBigUIController");
  types.Add<ConfirmWindowUIController>("ConfirmWindowUIController");
  types.Add<CreditsUIController>("CreditsUIController");
  types.Add<ExitGameWindowUIController>("ExitGameWindowUIController");
  types.Add<HelpUIController>("HelpUIController");
  types.Add<InputWindowUIController>("InputWindowUIController");
  types.Add<LanguageSelectWindowUIController>("LanguageSelectWindowUIController");
  types.Add<MainMenuUIController>("MainMenuUIController");
  types.Add<ModeWindowUIController>("ModeWindowUIController");
  types.Add<NewUserWindowUIController>("NewUserWindowUIController");
  types.Add<OptionsWindowUIController>("OptionsWindowUIController");
  types.Add<TempWindowUIController>("TempWindowUIController");
  types.Add<UserSelectionWindowUIController>("UserSelectionWindowUIController");

  types.Add<AutosizedPopup>("AutosizedPopup");
  types.Add<AvatarPicker>("AvatarPicker");
  types.Add<ButtonsHighlight>("ButtonsHighlight");
  types.Add<CircleLoadingAnim>("CircleLoadingAnim");
  types.Add<ClicksCatcher>("ClicksCatcher");
  types.Add<CountingLabel>("CountingLabel");
  types.Add<CreditsScript>("CreditsScript");
  types.Add<DebugList>("DebugList");
  types.Add<Drift>("Drift");
  types.Add<FixScrollbarSize>("FixScrollbarSize");
  types.Add<FixScrollView>("FixScrollView");
  types.Add<LanguageSelectButtonsAllocater>("LanguageSelectButtonsAllocater");
  types.Add<LanguageSelectUIButton>("LanguageSelectUIButton");
  types.Add<LogOutIconScript>("LogOutIconScript");
  types.Add<LogoParticlesRandomizer>("LogoParticlesRandomizer");
  types.Add<MaskedParticles>("MaskedParticles");
  types.Add<OnOverLeaveTrigger>("OnOverLeaveTrigger");
  types.Add<PellomarLogoUIController>("PellomarLogoUIController");
  types.Add<PopupTrigger>("PopupTrigger");
  types.Add<PulsatingButton>("PulsatingButton");
  types.Add<PulsatingText>("PulsatingText");
  types.Add<RisingNote>("RisingNote");
  types.Add<ScreenShade>("ScreenShade");
  types.Add<SlideInOutRectTransform>("SlideInOutRectTransform");
  types.Add<TableUIExample>("TableUIExample");
  types.Add<TestLoadingScreenButton>("TestLoadingScreenButton");
  types.Add<TestScriptForCheckScreen>("TestScriptForCheckScreen");
  types.Add<Tutor>("Tutor");
  types.Add<UIButton>("UIButton");
  types.Add<UIParticleShapeScaler>("UIParticleShapeScaler");
  types.Add<UserNameButtonColorizer>("UserNameButtonColorizer");
}
