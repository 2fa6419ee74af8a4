/*
 * Buys energy, then refreshes the header, closes the dialog if the purchase came from before a
 * boss, and reports the energy gained and the gold spent.
 */
#include "shop/store/BuyEnergyRequest.h"

#include "app/hud/CommonPanelHeader.h"
#include "net/ActionManager.h"
#include "shell/AnalyticManager.h"
#include "shell/Log.h"
#include "shop/UINeedResources.h"

Routine BuyEnergyRequest::Send(int source) {
  ApiCall call = Get("/api/shop/buy_energy");
  Log::Write(call.address);
  Answer answer = co_await Exchange(call, kPaid);
  // After a failure neither the screen nor the reports are touched.
  if (!answer.Succeeded()) co_return;
  if (auto header = CommonPanelHeader::Instance()) header->UpdateResources();
  if (source == kBeforeBoss) UINeedResources::CloseAll();
  // A refused id skips only the reports, so the screen has to be updated before this.
  if (!AnalyticManager::ValidateId(answer.ReportId("BuyEnergy"))) co_return;
  const PanelData& player = PanelData::current;
  AnalyticManager::ResourceGet(ItemType::Energy, "Energy Bought", Currency::energy, player.energy_max, 1);
  AnalyticManager::ResourceSink(ItemType::Energy, source == kFromHeader ? "Energy Main" : "Energy Boss", Currency::gold,
                                player.energy_price, 1);
}
