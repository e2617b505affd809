/*
 * Enters the window controllers and the general interface components in the program's table of
 * component types. It creates no component and opens no window; it only makes the types known to
 * the table. Both lists go into the same table, which is held by reference. A new class needs its
 * header included above and its name in one of the lists.
 */
#include "ui/connect_windows.h"

#include "engine/scene/add_components.h"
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
  // UICreator comes first, then the window controllers in alphabetical order, which makes a
  // missing one easy to spot.
  ADD_COMPONENTS(types, UICreator, ConfirmWindowBigUIController, ConfirmWindowUIController,
                 CreditsUIController, ExitGameWindowUIController, HelpUIController,
                 InputWindowUIController, LanguageSelectWindowUIController, MainMenuUIController,
                 ModeWindowUIController, NewUserWindowUIController, OptionsWindowUIController,
                 TempWindowUIController, UserSelectionWindowUIController);

  // The components that aren't window controllers. One header can supply several of them:
  // pulsating.h brings CircleLoadingAnim, Drift, PulsatingButton and PulsatingText, while
  // scroll_fixes.h and screen_tests.h bring two each. Removing an include can therefore break more
  // names than the one it resembles.
  ADD_COMPONENTS(types, AutosizedPopup, AvatarPicker, ButtonsHighlight, CircleLoadingAnim,
                 ClicksCatcher, CountingLabel, CreditsScript, DebugList, Drift, FixScrollbarSize,
                 FixScrollView, LanguageSelectButtonsAllocater, LanguageSelectUIButton,
                 LogOutIconScript, LogoParticlesRandomizer, MaskedParticles, OnOverLeaveTrigger,
                 PellomarLogoUIController, PopupTrigger, PulsatingButton, PulsatingText, RisingNote,
                 ScreenShade, SlideInOutRectTransform, TableUIExample, TestLoadingScreenButton,
                 TestScriptForCheckScreen, Tutor, UIButton, UIParticleShapeScaler,
                 UserNameButtonColorizer);
}
